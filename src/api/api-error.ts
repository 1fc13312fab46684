type Kind = { isNetworkError?: boolean; isTimeout?: boolean };

/**
 * What every failed request rejects with. Screens show `message`; the members of an object answer
 * stand beside it, any other answer body is `data`.
 */
export type ApiError = {
  message: unknown;
  /** 0 when no answer arrived. */
  httpStatus: number;
  isNetworkError: boolean;
  isTimeout: boolean;
  [member: string]: unknown;
};

export function makeApiError(httpStatus: number, body: unknown, kind: Kind = {}): ApiError {
  const told =
    typeof body === 'object' && body !== null && !Array.isArray(body)
      ? body
      : { data: body, ...(typeof body === 'string' && body ? { message: body } : {}) };
  const { isNetworkError = false, isTimeout = false } = kind;
  return { message: 'Request failed', ...told, httpStatus, isNetworkError, isTimeout };
}

/** For what nobody waits for any more: no failure that a user is told. */
export function cancelled() {
  const error = new Error('The request was cancelled');
  error.name = 'AbortError';
  return error;
}
