import { useEffect, useRef } from 'react';

import { useLatestCallback } from './use-latest-callback';

/** Debounces a callback. An unmount cancels the pending call, as `cancel` does. */
export function useDebouncedCallback<Args extends unknown[]>(
  callback: (...args: Args) => void,
  delay = 400,
) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const call = useLatestCallback(callback);
  const cancel = useLatestCallback(() => clearTimeout(timer.current));
  const run = useLatestCallback((...args: Args) => {
    cancel();
    timer.current = setTimeout(() => call(...args), delay);
  });
  useEffect(() => cancel, [cancel]);
  return { run, cancel };
}
