import { useEffect, useState } from 'react';

const DOUBLE_TAP_MS = 400;

/**
 * False just after what is on screen has changed to `shown`: the second tap of a double tap was
 * meant for what stood there before.
 */
export function useSettled<Shown>(shown: Shown, before: Shown) {
  const [settled, setSettled] = useState(before);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(shown), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, [shown]);
  return settled === shown;
}
