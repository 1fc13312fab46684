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

/** The service behind a gateway may have done what it was asked, whatever the gateway says. */
const OF_GATEWAYS = [502, 504];

/** Whether a failed write may have been done all the same: no answer came, or none to go by. */
export function mayBeDone(error: unknown) {
  if (error instanceof Error) return error.name !== 'AbortError';
  const { isNetworkError, httpStatus } = error as ApiError;
  return isNetworkError || OF_GATEWAYS.includes(httpStatus);
}

/** For what nobody waits for any more: no failure that a user is told. */
export function cancelled() {
  const error = new Error('The request was cancelled');
  error.name = 'AbortError';
  return error;
}
