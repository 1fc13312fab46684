import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useRef, useState } from 'react';

import { dismissToast, TOAST_MS } from '@/common/toast';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { useLatestCallback } from '@/common/use-latest-callback';
import { warnBeforeUnload } from '@/platform/warn-before-unload';

import { reportFailure, type FailureMeta } from './failures';
import { currentSession } from './token';
import { dropUnsent, isInFlight, keepUnsent, useUnsent } from './unsent';
import { noteWrite, useScreenKey } from './written';

type Key = string | number | undefined;

const nothing: ReturnType<typeof useUnsent.getState>[string] = {};

type Options<Args extends unknown[], Result> = {
  /**
   * With a name, what was sent is kept until it has arrived, for `unsent`; `dropUnsent` forgets it.
   * Screens that make the same write share the name.
   */
  name?: string;
  /** Runs after a success, unless the screen was unmounted meanwhile. */
  onSuccess?: (result: Result, ...args: Args) => void;
  /** Runs instead of `onSuccess` after an unmount, to report the success all the same. */
  onSuccessAfterUnmount?: (result: Result, ...args: Args) => void;
  /** Runs before a failure is reported, even after an unmount: a list may be stale now. */
  onFailure?: (...args: Args) => void;
  /**
   * Names the record. A failure's text begins with it once the user is on another screen. With it,
   * `onSuccessAfterUnmount` doesn't run after a sign-out: the next user must not read the name.
   */
  about?: (...args: Args) => string;
  /**
   * The record that the write locks. Writes to different records run concurrently; without a key
   * there is one at a time.
   */
  keyOf?: (...args: Args) => Key;
  meta?: FailureMeta;
};

/**
 * A write (mutation): sent once for each press, never retried automatically. While it is in flight,
 * `busy` is true and further presses do nothing. Pass the record as an argument of `run`: state may
 * hold another record by the time the response comes.
 *
 * The surrounding menu screen stays mounted as long as a write is in flight or unsent: a new screen
 * would offer the same write again.
 */
export function useAction<Args extends unknown[], Result>(
  write: (...args: Args) => Promise<Result>,
  {
    name,
    onSuccess,
    onSuccessAfterUnmount,
    onFailure,
    about,
    keyOf,
    meta,
  }: Options<Args, Result> = {},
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

  const navigation = useContext(NavigationContext);
  const isElsewhere = () => !onScreen.current || navigation?.isFocused() === false;

  const kept = useUnsent((all) => (name ? all[name] : undefined)) ?? nothing;
  useKeepMounted(running.length > 0 || Object.keys(kept).length > 0);

  const release = (key: Key) => {
    locked.current.delete(key);
    setRunning([...locked.current]);
  };
  const succeed = useLatestCallback((result: Result, args: Args) => onSuccess?.(result, ...args));
  const fail = useLatestCallback((args: Args) => onFailure?.(...args));

  const run = useLatestCallback(async (...args: Args): Promise<void> => {
    const key = keyOf?.(...args);
    if (locked.current.has(key) || (name && isInFlight(name, key))) return;
    const session = currentSession();
    const isSignedOut = () => session !== currentSession();
    locked.current.add(key);
    setRunning([...locked.current]);
    if (name) keepUnsent(name, key, args, true);
    let result: Result;
    try {
      // The user may leave the screen meanwhile, but closing the page would drop the request.
      result = await noteWrite(screen, () => write(...args)).finally(warnBeforeUnload());
    } catch (error) {
      if (name && isInFlight(name, key)) keepUnsent(name, key, args);
      fail(args);
      release(key);
      // Without its subject, the message would seem to be about the form in front.
      const isNamed = about && isElsewhere() && !isSignedOut();
      const told = isNamed ? { toastMs: TOAST_MS.long, ...meta, about: about(...args) } : meta;
      failures.current.set(key, reportFailure(error, told));
      return;
    }
    release(key);
    if (name) dropUnsent(name, key);
    const shownFailure = failures.current.get(key);
    if (shownFailure) dismissToast(shownFailure);
    failures.current.delete(key);
    if (onScreen.current) succeed(result, args);
    else if (!about || !isSignedOut()) onSuccessAfterUnmount?.(result, ...args);
  });

  return {
    run,
    busy: running.length > 0,
    /** Whether a write to this record is in flight; with a `name`, on any screen. */
    isBusy: (key: Key) => running.includes(key) || (kept[String(key)]?.inFlight ?? false),
    /** What was last sent for this record and hasn't arrived yet: its form starts with that. */
    unsent: (key: Key) => kept[String(key)]?.args as Args | undefined,
  };
}
