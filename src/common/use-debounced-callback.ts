import { useEffect, useRef } from 'react';

import { useNewest } from './use-newest';

/** Debounces a callback. An unmount cancels the pending call, as `cancel` does. */
export function useDebouncedCallback<Args extends unknown[]>(
  callback: (...args: Args) => void,
  delay = 400,
) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const call = useNewest(callback);
  const cancel = useNewest(() => clearTimeout(timer.current));
  const run = useNewest((...args: Args) => {
    cancel();
    timer.current = setTimeout(() => call(...args), delay);
  });
  useEffect(() => cancel, [cancel]);
  return { run, cancel };
}
