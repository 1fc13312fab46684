import { sendHttp } from '@/platform/http';

import { dataOf, decryptAES, isHtml, rowsOf, type Answer } from './answers';
import { cancelled, makeApiError } from './api-error';
import { acquireSlot, releaseSlot } from './request-slots';
import {
  resolvePathVariables,
  withQuery,
  type PathVariables,
  type QueryParams,
} from './request-url';
import { currentSession, getAccessToken, tokenRefused } from './token';
import { allowsRefusal } from './write-checks';

/**
 * An idle timeout, restarted by each byte in either direction: a large response or photo takes
 * minutes on a poor connection.
 */
const LONGEST_SILENCE = 30_000;
/**
 * For uploads. The socket's send buffer takes up to half a megabyte at once (`tcp_wmem`), and no
 * progress event tells when it drains.
 */
const LONGEST_UPLOAD_SILENCE = 120_000;
const RETRY_PAUSES = [500, 1000];

export type Request = {
  /** Values for the `:name` segments of the URL. */
  path?: PathVariables;
  query?: QueryParams;
  /** A `FormData` is sent as multipart, anything else as JSON. */
  body?: unknown;
  /** For a POST that only reads: it is idempotent, so it is retried like a GET. */
  onlyReads?: boolean;
  /**
   * Aborts a read whose result isn't needed any more, as after an unmount. With `inBackground` the
   * request has a low priority; with `allowRefusal` its 403 signs nobody out.
   */
  signal?: AbortSignal;
  /** Download progress, where the response tells its length. */
  onProgress?: (percentage: number) => void;
};

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** Ends early when the request is aborted. */
const pause = (ms: number, signal: AbortSignal | undefined) =>
  new Promise<void>((resolve) => {
    const timer = setTimeout(resolve, ms);
    signal?.addEventListener('abort', () => {
      clearTimeout(timer);
      resolve();
    });
  });

const isJson = (text: string) => {
  try {
    JSON.parse(text);
    return true;
  } catch {
    return false;
  }
};

function bodyOf(data: unknown): { body?: BodyInit; headers?: Record<string, string> } {
  if (data === undefined || data === null) return {};
  // No Content-Type for a form: only the platform knows its multipart boundary.
  if (data instanceof FormData) return { body: data };
  const body = typeof data === 'string' && isJson(data) ? data.trim() : JSON.stringify(data);
  return { body, headers: { 'Content-Type': 'application/json' } };
}

/** A response without decryption: its parsed JSON, or else its text. */
export const parsed = (text: string): unknown => (isJson(text) ? JSON.parse(text) : text);

/** Parses a response, and decrypts it if it is a plain string. */
export function safeDecrypt(text: string): unknown {
  const body = parsed(text);
  return typeof body === 'string' && body ? decryptAES(body) : body;
}

type Outcome =
  { kind: 'answer'; status: number; text: string } | { kind: 'timeout' } | { kind: 'unreachable' };

type Sending = Pick<Request, 'signal' | 'onProgress'> & { token?: string | null };

/**
 * A single attempt without retries. It throws only when the caller aborts; a timeout or a lost
 * connection is an outcome.
 */
export async function send(
  url: string,
  method: Method,
  data: unknown,
  { token, signal, onProgress }: Sending = {},
): Promise<Outcome> {
  if (signal?.aborted) throw cancelled();
  const abort = new AbortController();
  const abandon = () => abort.abort();
  signal?.addEventListener('abort', abandon);
  const silence = data instanceof FormData ? LONGEST_UPLOAD_SILENCE : LONGEST_SILENCE;
  let timedOut = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const waitOn = () => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      timedOut = true;
      abort.abort();
    }, silence);
  };

  try {
    waitOn();
    const { body, headers } = bodyOf(data);
    const answer = await sendHttp(url, {
      method,
      body,
      headers: { ...headers, ...(token ? { 'x-access-token': token } : {}) },
      signal: abort.signal,
      onBytes(percentage) {
        waitOn();
        if (percentage !== undefined) onProgress?.(percentage);
      },
    });
    return { kind: 'answer', ...answer };
  } catch {
    if (signal?.aborted) throw cancelled();
    return { kind: timedOut ? 'timeout' : 'unreachable' };
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', abandon);
  }
}

/** A request that was still queued at sign-out must not be sent with the next user's token. */
const leftBehind = (isRead: boolean) =>
  isRead
    ? cancelled()
    : makeApiError(0, { message: 'Not sent: you were signed out before its turn came.' });

let writes = 0;

/** How many writes were sent so far, failed ones included. */
export const writesSoFar = () => writes;

/**
 * Only reads are retried. A write isn't idempotent, and without a response it may still have been
 * processed.
 */
async function sendWithRetries(
  url: string,
  method: Method,
  { body, onlyReads, ...sending }: Request,
  session: number,
) {
  const isRead = onlyReads ?? method === 'GET';
  for (let attempt = 0; ; attempt += 1) {
    const token = await getAccessToken();
    if (session !== currentSession()) throw leftBehind(isRead);
    if (!isRead) writes += 1;
    const outcome = await send(url, method, body, { ...sending, token });
    const mayRetry = isRead && attempt < RETRY_PAUSES.length;
    if (outcome.kind !== 'unreachable' || !mayRetry) return { ...outcome, token };
    await pause(RETRY_PAUSES[attempt], sending.signal);
  }
}

async function exchange<Body>(
  method: Method,
  url: string,
  asked: Request,
  session: number,
): Promise<Body> {
  const address = withQuery(resolvePathVariables(url, asked.path), asked.query);
  await acquireSlot(asked.signal);
  try {
    const outcome = await sendWithRetries(address, method, asked, session);
    if (outcome.kind === 'timeout') {
      const message = 'The request timed out. Please try again.';
      throw makeApiError(0, { message }, { isNetworkError: true, isTimeout: true });
    }
    if (outcome.kind === 'unreachable') {
      const message = 'Unable to reach the server. Check your connection.';
      throw makeApiError(0, { message }, { isNetworkError: true });
    }
    const { status, text, token } = outcome;
    const body = safeDecrypt(text);
    if (status >= 200 && status < 300) {
      // A plain word, such as OK, may confirm a write: it counts as an empty response.
      const isWord = body === undefined && method !== 'GET' && !isHtml(text);
      return (isWord ? '' : body) as Body;
    }
    const refusal = makeApiError(status, body);
    if (status !== 403 || !token || allowsRefusal(asked.signal)) throw refusal;
    // All requests in flight get this answer. Only the first one ends the session, and a late one
    // must not end the next user's.
    if (token === (await getAccessToken()) && session === currentSession()) tokenRefused();
    // The sign-out has already shown its reason, and an `AbortError` isn't reported.
    throw session === currentSession() ? refusal : { ...refusal, name: 'AbortError' };
  } finally {
    releaseSlot();
  }
}

/** A response that was in flight during a sign-out must not reach the next user's screens. */
async function request<Body>(method: Method, url: string, asked: Request): Promise<Body> {
  const session = currentSession();
  const answer = exchange<Body>(method, url, asked, session);
  await answer.catch(() => {});
  if (session !== currentSession() && (await getAccessToken())) throw cancelled();
  return answer;
}

type Read = Omit<Request, 'body' | 'onlyReads'>;

const sender =
  <Asked extends Request = Request>(method: Method) =>
  <Body = unknown>(url: string, asked?: Asked) =>
    request<Body>(method, url, asked ?? {});

export const getAPI = sender<Read>('GET');
export const postAPI = sender('POST');
export const putAPI = sender('PUT');
export const patchAPI = sender('PATCH');
export const deleteAPI = sender('DELETE');

/**
 * The payload of a GET. Pass the query's `signal`: an unmounted screen then aborts its request and
 * frees the slot for others.
 */
export const getData = async <Data>(url: string, asked?: Read) =>
  dataOf(await getAPI<Answer<Data>>(url, asked));

/** The rows of a GET; none if its payload isn't a list. */
export const getRows = async <Row>(url: string, asked?: Read) =>
  rowsOf<Row>(await getData(url, asked));

export const postData = async <Data>(url: string, asked?: Request) =>
  dataOf(await postAPI<Answer<Data>>(url, asked));
