import { useEffect, useRef, useState } from 'react';

import { useNewest } from '@/common/use-newest';

import { reportFailure, type FailureMeta } from './failures';

/**
 * A read that a press or typing starts and whose answer does something: opens a sheet, fills
 * fields. A newer one takes its place, so that a late answer changes nothing.
 */
export function useLookup<Asked, Result>(
  read: (asked: Asked, signal: AbortSignal) => Promise<Result>,
  onAnswer: (result: Result, asked: Asked) => void,
) {
  const [busy, setBusy] = useState(false);
  const answer = useNewest(onAnswer);
  const running = useRef<AbortController | null>(null);
  useEffect(() => () => running.current?.abort(), []);

  /** What was asked for is no longer wanted. */
  function drop() {
    running.current?.abort();
    setBusy(false);
  }

  async function run(asked: Asked, failure?: FailureMeta) {
    drop();
    const { signal } = (running.current = new AbortController());
    setBusy(true);
    try {
      const result = await read(asked, signal);
      if (signal.aborted) return;
      answer(result, asked);
    } catch (error) {
      if (signal.aborted) return;
      reportFailure(error, failure);
    }
    setBusy(false);
  }

  return { run, drop, busy };
}
