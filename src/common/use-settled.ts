import { useEffect, useState } from 'react';

const DOUBLE_TAP_MS = 400;

/**
 * False for a moment after `shown` has changed: the second tap of a double tap must not hit the new
 * content.
 */
export function useSettled<Shown>(shown: Shown, before: Shown, afterMs = DOUBLE_TAP_MS) {
  const [settled, setSettled] = useState(before);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(shown), afterMs);
    return () => clearTimeout(timer);
  }, [shown, afterMs]);
  return settled === shown;
}
