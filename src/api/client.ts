import { sendHttp } from '@/platform/http';

import { dataOf, decryptAES, rowsOf, type Answer } from './answers';
import { cancelled, makeApiError } from './api-error';
import { acquireSlot, releaseSlot } from './request-slots';
import {
  resolvePathVariables,
  withQuery,
  type PathVariables,
  type QueryParams,
} from './request-url';
import { currentSession, getAccessToken, tokenRefused } from './token';

/** Without a byte in either direction. A large answer or photo takes minutes on a poor connection. */
const LONGEST_SILENCE = 30_000;
/**
 * For files. A phone takes up to half a megabyte into its send buffer at once (`tcp_wmem`), and nobody
 * sees it leave from there.
 */
const LONGEST_UPLOAD_SILENCE = 120_000;
const RETRY_PAUSES = [500, 1000];

/** What a request consists of besides its address. */
export type Request = {
  /** Fills the colon segments of the address. */
  path?: PathVariables;
  query?: QueryParams;
  /** A `FormData` goes out as a form with files, anything else as JSON. */
  body?: unknown;
  /** For a POST that changes nothing: it is repeated like a GET. */
  onlyReads?: boolean;
  /** Abandons a read that nobody waits for any more. With `inBackground` it lets others go first. */
  signal?: AbortSignal;
  /** How much of the answer has come, where the service tells its length. */
  onProgress?: (percentage: number) => void;
};

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** A pause that an abandoned request does not sit out. */
const pause = (ms: number, signal?: AbortSignal) =>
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
  // A form sets its own header: only the platform knows the boundary between its parts.
  if (data instanceof FormData) return { body: data };
  const body = typeof data === 'string' && isJson(data) ? data.trim() : JSON.stringify(data);
  return { body, headers: { 'Content-Type': 'application/json' } };
}

/** The JSON value of an answer; a text is an encrypted answer. */
export function safeDecrypt(text: string): unknown {
  const body = isJson(text) ? JSON.parse(text) : text;
  return typeof body === 'string' && body ? decryptAES(body) : body;
}

type Outcome =
  { kind: 'answer'; status: number; text: string } | { kind: 'timeout' } | { kind: 'unreachable' };

type Sending = Pick<Request, 'signal' | 'onProgress'> & { token?: string | null };

/** One attempt. Only the caller's own signal makes it throw. */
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

/** What a sign-out found waiting: it must not go out in the next user’s name. */
const leftBehind = (isRead: boolean) =>
  isRead
    ? cancelled()
    : makeApiError(0, { message: 'Not sent: you were signed out before its turn came.' });

let told = 0;

/** How many requests so far have told the service something new, whatever became of them. */
export const toldSoFar = () => told;

/** Only reads are sent again: a write that got no answer may have been done. */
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
    if (!isRead) told += 1;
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
    if (status >= 200 && status < 300) return body as Body;
    const refusal = makeApiError(status, body);
    if (status !== 403 || !token) throw refusal;
    // A late refusal of an earlier session's token must not end the present one.
    if (token === (await getAccessToken())) tokenRefused();
    // The sign-out has told the user already.
    throw session === currentSession() ? refusal : { ...refusal, name: 'AbortError' };
  } finally {
    releaseSlot();
  }
}

/** One request. What it brings belongs to its user, and is not told to the next one. */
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

/** The payload of a read. Give the query's signal, so that nothing waits for an abandoned one. */
export const getData = async <Data>(url: string, asked?: Read) =>
  dataOf(await getAPI<Answer<Data>>(url, asked));

/** The rows that answer a read. */
export const getRows = async <Row>(url: string, asked?: Read) =>
  rowsOf<Row>(await getData(url, asked));

/** The payload that answers a search or a write. */
export const postData = async <Data>(url: string, asked?: Request) =>
  dataOf(await postAPI<Answer<Data>>(url, asked));
