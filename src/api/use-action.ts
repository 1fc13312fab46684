import { useEffect, useRef, useState } from 'react';

import { reportFailure, type FailureMeta } from './failures';

type Options<Args extends unknown[], Result> = {
  /** Runs when the write went through and its screen is still there. */
  onSuccess?: (result: Result, ...args: Args) => void;
  meta?: FailureMeta;
};

/**
 * A write: sent once for each press, never by itself. While it runs, a further press does nothing
 * and `busy` is true. What it is about is an argument, so a late answer can't meet another record.
 */
export function useAction<Args extends unknown[], Result>(
  write: (...args: Args) => Promise<Result>,
  { onSuccess, meta }: Options<Args, Result> = {},
) {
  const [busy, setBusy] = useState(false);
  const locked = useRef(false);
  const onScreen = useRef(true);
  useEffect(() => {
    onScreen.current = true;
    return () => {
      onScreen.current = false;
    };
  }, []);

  function release() {
    locked.current = false;
    setBusy(false);
  }

  async function run(...args: Args): Promise<void> {
    if (locked.current) return;
    locked.current = true;
    setBusy(true);
    let result: Result;
    // Without `finally`, which the React Compiler can't read: `run` has to stay the same function.
    try {
      result = await write(...args);
    } catch (error) {
      release();
      reportFailure(error, meta);
      return;
    }
    release();
    if (onScreen.current) onSuccess?.(result, ...args);
  }

  return { run, busy };
}
