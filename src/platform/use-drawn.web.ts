import { useLayoutEffect, useState } from 'react';

/**
 * As on phones, but before the next key: browsers run microtasks within the event, and React renders at
 * once what such an event changes.
 */
export function useDrawn(change: unknown) {
  const [drawn, setDrawn] = useState(change);
  useLayoutEffect(() => {
    queueMicrotask(() => setDrawn(change));
  }, [change]);
  return drawn === change;
}
