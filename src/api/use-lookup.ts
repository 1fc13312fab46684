import { useEffect, useRef, useState } from 'react';

import { useLatestCallback } from '@/common/use-latest-callback';

import { reportFailure, type FailureMeta } from './failures';

/**
 * A read that a press or typing starts and whose response has an effect: it opens a sheet or fills
 * fields. A new read aborts the one in flight, so that responses can't race: the newest request
 * wins.
 */
export function useLookup<Asked, Result>(
  read: (asked: Asked, signal: AbortSignal) => Promise<Result>,
  onAnswer: (result: Result, asked: Asked) => void,
) {
  const [busy, setBusy] = useState(false);
  const answer = useLatestCallback(onAnswer);
  const running = useRef<AbortController | null>(null);
  useEffect(() => () => running.current?.abort(), []);

  /** Aborts the request in flight. */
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
