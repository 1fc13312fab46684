import { deepEqual } from '@/common/form';
import { untilRead } from '@/common/notice';

import { isOutcomeUnknown, makeApiError } from './api-error';
import { cancelOnSignOut } from './cancel-on-sign-out';
import { isCancelled } from './failures';
import { currentSession } from './token';
import { abortWithNotice, readIfAllowed } from './write-checks';

/** Sends the edits made since the try that arrived, as an update of the stored record. */
type Update<Result> = () => Promise<Result>;

/** Returned by `look`: an earlier try has arrived, and there is no message to show for it. */
export const ARRIVED = '';
/** Returned by `look`: no earlier try has arrived, so the write may be sent again. */
export const NOT_ARRIVED = null;

type Options<Data, Result> = {
  /** The idempotency key: it names the job and its record, and is the same on every screen. */
  keyOf: (data: Data) => string;
  /**
   * Runs right before `send`, and rejects with a `conflict` if the write must not go out, as when a
   * colleague was first. After a rejection it is certain that nothing was sent. Data that it
   * returns is sent in place of `data`. Pass `signal` on to all reads.
   */
  check?: (data: Data, signal: AbortSignal) => Promise<Data | void>;
  send: (data: Data) => Promise<Result>;
  /**
   * Calls `look` before the first try, too: an earlier session or another phone may have sent the
   * write already.
   */
  looksFirst?: boolean;
  /**
   * Asks the service whether an earlier try has arrived. Returns the result of that try (`ARRIVED`
   * if it is only a message) or `NOT_ARRIVED`; undefined if the answer doesn't tell. It only reads,
   * and passes `signal` on. `sent` holds the earlier tries, the oldest first. A hit is the last of
   * them: before it was sent, `look` hadn't found the others. If the user may want `data` stored as
   * well, call `abortWithNotice`: the next press sends it.
   */
  look: (
    data: Data,
    sent: readonly Data[],
    signal: AbortSignal,
  ) => Promise<Result | Update<Result> | typeof NOT_ARRIVED | undefined>;
  /**
   * What the user may correct before trying again. If `look` then finds the earlier version, a
   * dialog says so first: that version would otherwise pass for the corrected one.
   */
  typed?: (data: Data) => unknown;
};

/**
 * The rows added since `before`, for a `look` at records without an id. `nameOf` gives a key that
 * never changes.
 */
export function rowsSince<Row>(before: Row[], now: Row[], nameOf: (row: Row) => string) {
  const known = before.map(nameOf);
  return now.filter((row) => {
    const place = known.indexOf(nameOf(row));
    if (place >= 0) known.splice(place, 1);
    return place < 0;
  });
}

const UNCLEAR =
  'Not sent again: your last try may have arrived. Check your connection and try once more.';
const UNTOLD =
  'Your last try may have arrived. To send it all the same, close this and send it again.';

const NOT_CHANGED = 'Your changes were not sent';
const STANDS = 'An earlier version has arrived already, and stands as it is.';

/** The tries without a response, and whether the user knows that their fate is unknown. */
type Doubt = { sent: unknown[]; isTold?: boolean };

/** By key. Module state, because doubts must outlive an unmount; cleared at sign-out. */
const inDoubt = new Map<string, Doubt>();

/** The newest try in flight, by key. A press on another screen waits for it, then looks it up. */
const inFlight = new Map<string, Promise<Doubt | undefined>>();

export function forgetDoubts() {
  inDoubt.clear();
  inFlight.clear();
}

/**
 * Makes a write that isn't idempotent safe to retry. After a lost response it asks the service
 * whether the write got through: at once, so that no success is reported as a failure, and again
 * before the next try under the same key.
 *
 * The result is what the service has, which may be an earlier try: show it, not what was typed.
 */
export function idempotentWrite<Data, Result>(options: Options<Data, Result>) {
  const { keyOf, check, send, looksFirst, look, typed } = options;

  /** The result of an earlier try, or `NOT_ARRIVED` where this one may be sent. */
  async function lookFor(key: string, data: Data, doubt: Doubt = { sent: [] }) {
    const sent = doubt.sent as Data[];
    const found = await readIfAllowed((signal) => look(data, sent, signal)).catch(
      (error: unknown) => {
        // A notice has held the write back: the user knows about the earlier tries now.
        if (isCancelled(error)) inDoubt.delete(key);
        throw error;
      },
    );
    if (found instanceof Function) {
      // The response to the update may be lost, too.
      sent.push(data);
      return found();
    }
    if (found === undefined) {
      // Nothing tells whether a try has arrived: the user is told once, and then decides.
      if (!sent.length || doubt.isTold) return NOT_ARRIVED;
      doubt.isTold = true;
      return abortWithNotice('No answer came', UNTOLD);
    }
    const last = sent.at(-1);
    if (found !== NOT_ARRIVED && last && typed && !deepEqual(typed(last), typed(data))) {
      await cancelOnSignOut(() => untilRead(NOT_CHANGED, STANDS));
    }
    return found;
  }

  async function attempt(key: string, data: Data) {
    const session = currentSession();
    const doubt = inDoubt.get(key);
    if (doubt || looksFirst) {
      const arrived = await lookFor(key, data, doubt).catch((error: unknown) => {
        // Before the first try `UNCLEAR` would be wrong: it speaks of an earlier one.
        if (!doubt || !isOutcomeUnknown(error)) throw error;
        throw makeApiError(0, { message: UNCLEAR }, { isNetworkError: true });
      });
      if (arrived !== NOT_ARRIVED) return arrived;
    }
    const checked = check && (await readIfAllowed((signal) => check(data, signal)));
    try {
      return await send(checked ?? data);
    } catch (failure) {
      // After a sign-out the next user must neither inherit the doubt nor look it up.
      if (!isOutcomeUnknown(failure) || session !== currentSession()) throw failure;
      const unanswered = { sent: [...(doubt?.sent ?? []), data] };
      inDoubt.set(key, unanswered);
      const arrived = await lookFor(key, data, unanswered).catch((error: unknown) => {
        throw isCancelled(error) ? error : failure;
      });
      if (arrived === NOT_ARRIVED) throw failure;
      return arrived;
    }
  }

  return async (data: Data): Promise<Result> => {
    const key = keyOf(data);
    const earlier = inFlight.get(key);
    async function run() {
      const doubt = earlier && (await cancelOnSignOut(() => earlier));
      if (doubt) inDoubt.set(key, doubt);
      const result = await attempt(key, data);
      inDoubt.delete(key);
      return result;
    }
    const end = run();
    const current = end.then(
      () => ({ sent: [data] }),
      () => undefined,
    );
    inFlight.set(key, current);
    try {
      return await end;
    } finally {
      if (inFlight.get(key) === current) inFlight.delete(key);
    }
  };
}
