import { useEffect, useRef, useState } from 'react';

import { endToast } from '@/common/toast';
import { useNewest } from '@/common/use-newest';

import { reportFailure, type FailureMeta } from './failures';
import { noteWrite, useScreenKey } from './written';

type Key = string | number | undefined;

type Options<Args extends unknown[], Result> = {
  /** Runs when the write went through and its screen is still there. */
  onSuccess?: (result: Result, ...args: Args) => void;
  /** Runs instead when the user has left the screen meanwhile, to tell that it went through. */
  onLeft?: (result: Result, ...args: Args) => void;
  /**
   * Which record the write is about. Those of different records run side by side; without it there
   * is one at a time.
   */
  keyOf?: (...args: Args) => Key;
  meta?: FailureMeta;
};

/**
 * A write: sent once for each press, never by itself. While it runs, a further press does nothing
 * and `busy` is true. What it is about is an argument, so a late answer can't meet another record.
 */
export function useAction<Args extends unknown[], Result>(
  write: (...args: Args) => Promise<Result>,
  { onSuccess, onLeft, keyOf, meta }: Options<Args, Result> = {},
) {
  const screen = useScreenKey();
  const [running, setRunning] = useState<Key[]>([]);
  const locked = useRef(new Set<Key>());
  /** What the user was told of the try before. */
  const failures = useRef(new Map<Key, string | undefined>());
  const onScreen = useRef(true);
  useEffect(() => {
    onScreen.current = true;
    return () => {
      onScreen.current = false;
    };
  }, []);

  const release = (key: Key) => {
    locked.current.delete(key);
    setRunning([...locked.current]);
  };
  const succeed = useNewest((result: Result, args: Args) => onSuccess?.(result, ...args));

  const run = useNewest(async (...args: Args): Promise<void> => {
    const key = keyOf?.(...args);
    if (locked.current.has(key)) return;
    locked.current.add(key);
    setRunning([...locked.current]);
    let result: Result;
    try {
      result = await noteWrite(screen, () => write(...args));
    } catch (error) {
      release(key);
      failures.current.set(key, reportFailure(error, meta));
      return;
    }
    release(key);
    const told = failures.current.get(key);
    if (told) endToast(told);
    failures.current.delete(key);
    if (onScreen.current) succeed(result, args);
    else onLeft?.(result, ...args);
  });

  return {
    run,
    busy: running.length > 0,
    /** Whether a write about this record is under way. */
    isBusy: (key: Key) => running.includes(key),
  };
}
