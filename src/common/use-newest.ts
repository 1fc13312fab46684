import { useInsertionEffect, useRef, useState } from 'react';

/**
 * A function that stays the same for as long as its screen, so that nothing is redrawn for it, and
 * does what the newest drawing says, also when an answer calls it much later. Not to be called
 * while drawing.
 */
export function useNewest<Args extends unknown[], Result>(callback: (...args: Args) => Result) {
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
