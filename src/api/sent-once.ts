import { cancelled, makeApiError, mayBeDone } from './api-error';
import { currentSession } from './token';

type Options<Data, Result> = {
  /** The idempotency key: a job and its record, the same on every screen. */
  keyOf: (data: Data) => string;
  /**
   * Runs right before `send` and rejects on a conflict, as when a colleague was first. After a
   * rejection it is certain that nothing was sent.
   */
  check?: (data: Data) => Promise<void>;
  send: (data: Data) => Promise<Result>;
  /**
   * Calls `look` before the first try too: an earlier session or another phone may have sent it
   * already.
   */
  looksFirst?: boolean;
  /**
   * Asks the service whether an earlier try got through. Returns its result, or null. What the user
   * has edited since then it sends as an update. `sent` holds all tries without a response, the
   * oldest first. A hit is the last one: the others were looked for in vain before it was sent.
   */
  look: (data: Data, sent: Data[]) => Promise<Result | null>;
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

/**
 * Tries without a response, by key. Module state, because they must outlive an unmount; cleared at
 * sign-out.
 */
const inDoubt = new Map<string, unknown[]>();

type Try = { data: unknown; end: Promise<unknown> };
const inFlight = new Map<string, Try>();

export function forgetDoubts() {
  inDoubt.clear();
  inFlight.clear();
}

/**
 * A failed `look` doesn't prove that nothing arrived, so nothing is sent. A refusal speaks for
 * itself.
 */
function explain(error: unknown): never {
  throw mayBeDone(error) ? makeApiError(0, { message: UNCLEAR }, { isNetworkError: true }) : error;
}

/** Waits for a try from another screen. If it went through, it is looked up like one in doubt. */
async function waitFor(key: string, { data, end }: Try) {
  const session = currentSession();
  const wentThrough = await end.then(
    () => true,
    () => false,
  );
  if (session !== currentSession()) throw cancelled();
  if (wentThrough) inDoubt.set(key, [data]);
}

/**
 * Makes a write that isn't idempotent safe to retry. After a lost response it asks the service
 * whether the write got through: at once, so that no success is reported as a failure, and again
 * before the next try under the same key.
 *
 * The result is what the service has, which may be an earlier try: show it, not what was typed.
 */
export function sentOnce<Data, Result>(options: Options<Data, Result>) {
  const { keyOf, check, send, looksFirst, look } = options;

  async function attempt(key: string, data: Data) {
    const session = currentSession();
    const earlier = (inDoubt.get(key) ?? []) as Data[];
    let arrived: Result | null = null;
    if (earlier.length) arrived = await look(data, earlier).catch(explain);
    else if (looksFirst) arrived = await look(data, earlier);
    if (arrived !== null) return arrived;
    await check?.(data);
    try {
      return await send(data);
    } catch (failure) {
      // After a sign-out the next user has nothing to look up.
      if (!mayBeDone(failure) || session !== currentSession()) throw failure;
      const sent = [...earlier, data];
      inDoubt.set(key, sent);
      const found = await look(data, sent).catch(() => null);
      if (found === null) throw failure;
      return found;
    }
  }

  return async (data: Data): Promise<Result> => {
    const key = keyOf(data);
    const earlier = inFlight.get(key);
    async function run() {
      if (earlier) await waitFor(key, earlier);
      const result = await attempt(key, data);
      inDoubt.delete(key);
      return result;
    }
    const current = { data, end: run() };
    inFlight.set(key, current);
    try {
      return await current.end;
    } finally {
      if (inFlight.get(key) === current) inFlight.delete(key);
    }
  };
}
