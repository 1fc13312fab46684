import { useEffect, useRef, useState } from 'react';

import { endToast } from '@/common/toast';
import { useNewest } from '@/common/use-newest';

import { reportFailure, type FailureMeta } from './failures';
import { noteWrite, useScreenKey } from './written';

type Key = string | number | undefined;

type Options<Args extends unknown[], Result> = {
  /** Runs after a success, unless the screen was unmounted meanwhile. */
  onSuccess?: (result: Result, ...args: Args) => void;
  /** Runs instead of `onSuccess` after an unmount, to report the success all the same. */
  onLeft?: (result: Result, ...args: Args) => void;
  /** Runs before a failure is reported, after an unmount too: a list may be stale now. */
  onFailure?: (...args: Args) => void;
  /**
   * The record that the write locks. Writes to different records run concurrently; without a key
   * there is one at a time.
   */
  keyOf?: (...args: Args) => Key;
  meta?: FailureMeta;
};

/**
 * A write (mutation): sent once for each press, never retried by itself. While it is in flight,
 * `busy` is true and further presses do nothing. Pass the record as an argument of `run`: state may
 * hold another one by the time the response comes.
 */
export function useAction<Args extends unknown[], Result>(
  write: (...args: Args) => Promise<Result>,
  { onSuccess, onLeft, onFailure, keyOf, meta }: Options<Args, Result> = {},
) {
  const screen = useScreenKey();
  const [running, setRunning] = useState<Key[]>([]);
  const locked = useRef(new Set<Key>());
  /** The error toast of the last try, by key. A successful retry dismisses it. */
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
  const fail = useNewest((args: Args) => onFailure?.(...args));

  const run = useNewest(async (...args: Args): Promise<void> => {
    const key = keyOf?.(...args);
    if (locked.current.has(key)) return;
    locked.current.add(key);
    setRunning([...locked.current]);
    let result: Result;
    try {
      result = await noteWrite(screen, () => write(...args));
    } catch (error) {
      fail(args);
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
    /** Whether a write to this record is in flight. */
    isBusy: (key: Key) => running.includes(key),
  };
}
