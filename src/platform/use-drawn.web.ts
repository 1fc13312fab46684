import { useLayoutEffect, useState } from 'react';

/**
 * As on phones, but true before the next key comes: browsers run microtasks before a key's event
 * ends, and React renders at once what changes during such an event.
 */
export function useDrawn(change: unknown) {
  const [drawn, setDrawn] = useState(change);
  useLayoutEffect(() => {
    queueMicrotask(() => setDrawn(change));
  }, [change]);
  return drawn === change;
}
