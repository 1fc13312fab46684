import { makeApiError, mayBeDone } from './api-error';

type Options<Data, Result> = {
  /** Names what must not happen twice, on whichever screen: a job and its record. */
  keyOf: (data: Data) => string;
  /**
   * Fails where this must not be sent now, as a colleague was first. It is asked right before `send`,
   * and nothing is in doubt after a failure of it.
   */
  check?: (data: Data) => Promise<void>;
  send: (data: Data) => Promise<Result>;
  /** Looks before the first try too: there may be one from before the sign-in, or of another phone. */
  looksFirst?: boolean;
  /**
   * Gives what the service has of it by now, or null. What the user has changed since, it sends as
   * a change. `sent` holds all that got no answer, the oldest first: it is the last one that has
   * arrived, as the others were looked for in vain before it was sent.
   */
  look: (data: Data, sent: Data[]) => Promise<Result | null>;
};

/**
 * The rows that weren't there before, for a `look` at records without a number. `nameOf` gives what
 * never changes in a row.
 */
export function rowsSince<Row>(before: Row[], now: Row[], nameOf: (row: Row) => string) {
  const known = before.map(nameOf);
  return now.filter((row) => {
    const place = known.indexOf(nameOf(row));
    if (place >= 0) known.splice(place, 1);
    return place < 0;
  });
}

const UNDER_WAY = 'Your last try is still on its way. Please wait a moment.';
const UNCLEAR =
  'Not sent again: your last try may have arrived. Check your connection and try once more.';

/** What got no answer to go by, under its key: kept above the screens, until sign-out. */
const inDoubt = new Map<string, unknown[]>();
const underWay = new Set<string>();

export function forgetDoubts() {
  inDoubt.clear();
  underWay.clear();
}

/** A look that fails is no "no": nothing is sent then. A refusal speaks for itself. */
function explain(error: unknown): never {
  throw mayBeDone(error) ? makeApiError(0, { message: UNCLEAR }, { isNetworkError: true }) : error;
}

/**
 * A write that does harm when it is done twice, made safe to press again. One whose answer was lost
 * may have gone through: that is looked up at once, so that no failure is told of what was done, and
 * again before anything else is sent under the same key.
 *
 * The result is what stands, which need not be what was pressed last: show it, not what was typed.
 */
export function sentOnce<Data, Result>(options: Options<Data, Result>) {
  const { keyOf, check, send, looksFirst, look } = options;

  async function attempt(key: string, data: Data) {
    const earlier = (inDoubt.get(key) ?? []) as Data[];
    let arrived: Result | null = null;
    if (earlier.length) arrived = await look(data, earlier).catch(explain);
    else if (looksFirst) arrived = await look(data, earlier);
    if (arrived !== null) return arrived;
    await check?.(data);
    try {
      return await send(data);
    } catch (failure) {
      if (!mayBeDone(failure)) throw failure;
      const sent = [...earlier, data];
      inDoubt.set(key, sent);
      const found = await look(data, sent).catch(() => null);
      if (found === null) throw failure;
      return found;
    }
  }

  return async (data: Data): Promise<Result> => {
    const key = keyOf(data);
    if (underWay.has(key)) throw makeApiError(0, { message: UNDER_WAY });
    underWay.add(key);
    try {
      const result = await attempt(key, data);
      inDoubt.delete(key);
      return result;
    } finally {
      underWay.delete(key);
    }
  };
}
