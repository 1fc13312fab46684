import { useEffect, useRef } from 'react';

import { useIsScreenFocused } from '@/common/use-is-screen-focused';
import { useLatestCallback } from '@/common/use-latest-callback';

import { useWrittenElsewhere } from './written';

/** After this time the data is stale in any case: colleagues write too. */
const LONG_ABSENCE_MS = 10 * 60_000;

/**
 * Runs `react` when the screen gets the focus back and its data may be stale, because another
 * screen has written something or this one was covered for long. If that write is still in flight,
 * `react` runs once it ends. `usePagedList` renews its rows with this hook.
 */
export function useRefreshOnFocus(react: () => void) {
  const inFront = useIsScreenFocused();
  const written = useWrittenElsewhere();
  const known = useRef(written);
  const coveredAt = useRef(Infinity);
  const run = useLatestCallback(react);
  useEffect(() => {
    if (!inFront) {
      coveredAt.current = Math.min(coveredAt.current, Date.now());
      return;
    }
    const wasLong = Date.now() - coveredAt.current > LONG_ABSENCE_MS;
    coveredAt.current = Infinity;
    if (known.current === written && !wasLong) return;
    known.current = written;
    run();
  }, [inFront, written, run]);
}
