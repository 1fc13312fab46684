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

const TIME_OUT = 30_000;
/** For files: a photo of 1 MB takes longer than the usual time on a poor connection. */
const UPLOAD_TIME_OUT = 120_000;
const RETRY_PAUSES = [500, 1000];

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** What a request consists of besides its address. */
export type Request = {
  /** Fills the colon segments of the address. */
  path?: PathVariables;
  query?: QueryParams;
  /** A `FormData` goes out as a form with files, anything else as JSON. */
  body?: unknown;
  /** Abandons a read that nobody waits for any more. */
  signal?: AbortSignal;
};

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

function bodyOf(data: unknown): Pick<RequestInit, 'body' | 'headers'> {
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

/** One attempt. Only the caller's own signal makes it throw. */
export async function send(
  url: string,
  method: Method,
  data: unknown,
  { token, signal }: { token?: string | null; signal?: AbortSignal } = {},
): Promise<Outcome> {
  if (signal?.aborted) throw cancelled();
  const abort = new AbortController();
  const abandon = () => abort.abort();
  signal?.addEventListener('abort', abandon);
  let timedOut = false;
  const timer = setTimeout(
    () => {
      timedOut = true;
      abort.abort();
    },
    data instanceof FormData ? UPLOAD_TIME_OUT : TIME_OUT,
  );

  try {
    const { body, headers } = bodyOf(data);
    const response = await fetch(url, {
      method,
      body,
      headers: { ...headers, ...(token ? { 'x-access-token': token } : {}) },
      signal: abort.signal,
    });
    return { kind: 'answer', status: response.status, text: await response.text() };
  } catch {
    if (signal?.aborted) throw cancelled();
    return { kind: timedOut ? 'timeout' : 'unreachable' };
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', abandon);
  }
}

/** What a sign-out found waiting: it must not go out in the next user’s name. */
const leftBehind = (method: Method) =>
  method === 'GET'
    ? cancelled()
    : makeApiError(0, { message: 'Not sent: you were signed out before its turn came.' });

/** Only reads are sent again: a write that got no answer may have been done. */
async function sendWithRetries(
  url: string,
  method: Method,
  { body, signal }: Request,
  session: number,
) {
  for (let attempt = 0; ; attempt += 1) {
    const token = await getAccessToken();
    if (session !== currentSession()) throw leftBehind(method);
    const outcome = await send(url, method, body, { token, signal });
    const mayRetry = method === 'GET' && attempt < RETRY_PAUSES.length;
    if (outcome.kind !== 'unreachable' || !mayRetry) return { ...outcome, token };
    await pause(RETRY_PAUSES[attempt], signal);
  }
}

async function exchange<Body>(
  method: Method,
  url: string,
  asked: Request,
  session: number,
): Promise<Body> {
  const address = withQuery(resolvePathVariables(url, asked.path), asked.query);
  await acquireSlot();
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

type Read = Omit<Request, 'body'>;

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
