import { useInsertionEffect, useRef, useState } from 'react';

/**
 * A stable callback that always runs the latest closure. It causes no re-render where it is passed
 * on, and a response that comes much later doesn't see stale props or state. Unlike a function of
 * `useEffectEvent` it may be passed to other components. Don't call it during render.
 */
export function useLatestCallback<Args extends unknown[], Result>(
  callback: (...args: Args) => Result,
) {
  const newest = useRef(callback);
  useInsertionEffect(() => {
    newest.current = callback;
  });
  const [call] = useState(
    () =>
      (...args: Args) =>
        newest.current(...args),
  );
  return call;
}
