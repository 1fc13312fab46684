import { useEffect, useRef } from 'react';

import { useWrites } from '@/api/use-action';
import { useNewest } from '@/common/use-newest';

import { useInFront } from './layers/screen-contexts';

/**
 * Runs when something was written on another screen, once the user is back on this one: what it
 * shows may be old. A write that ends only then counts too.
 */
export function useAfterWrites(react: () => void) {
  const inFront = useInFront();
  const writes = useWrites();
  const known = useRef(writes);
  const run = useNewest(react);
  useEffect(() => {
    if (!inFront || known.current === writes) return;
    known.current = writes;
    run();
  }, [inFront, writes, run]);
}
