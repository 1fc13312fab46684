import { useEffect, useRef } from 'react';

import { useWrittenElsewhere } from '@/api/written';
import { useNewest } from '@/common/use-newest';

import { useInFront } from './layers/screen-contexts';

/** After so long colleagues have changed something too. */
const LONG_ABSENCE_MS = 10 * 60_000;

/**
 * Runs when the user is back on this screen and what it shows may be old: something was written on
 * another one, or he was away for long. A write that ends only then counts too.
 */
export function useAfterWrites(react: () => void) {
  const inFront = useInFront();
  const written = useWrittenElsewhere();
  const known = useRef(written);
  const coveredAt = useRef(Infinity);
  const run = useNewest(react);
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
