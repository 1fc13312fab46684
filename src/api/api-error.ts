type Kind = { isNetworkError?: boolean; isTimeout?: boolean };

/**
 * What every failed request rejects with. Screens show `message`. The fields of a JSON object in
 * the response are spread beside it; any other body is in `data`.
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
  const fields =
    typeof body === 'object' && body !== null && !Array.isArray(body)
      ? body
      : { data: body, ...(typeof body === 'string' && body ? { message: body } : {}) };
  const { isNetworkError = false, isTimeout = false } = kind;
  return { message: 'Request failed', ...fields, httpStatus, isNetworkError, isTimeout };
}

/** Gateway errors: the service behind the gateway may have processed the request all the same. */
const OF_GATEWAYS = [502, 503, 504];

/** Whether the service itself gave no answer: a timeout, a lost connection or a gateway error. */
export function isUnreached(error: unknown) {
  const { isNetworkError, httpStatus } = error as Partial<ApiError>;
  return Boolean(isNetworkError) || OF_GATEWAYS.includes(httpStatus!);
}

/**
 * Whether a failed write may have been processed all the same: where the service gave no answer, or
 * an unreadable one. Retrying such a write may do it twice.
 */
export const isOutcomeUnknown = (error: unknown) =>
  error instanceof Error ? error.name !== 'AbortError' : isUnreached(error);

/** The rejection of an aborted request. `reportFailure` shows nothing for it. */
export function cancelled() {
  const error = new Error('The request was cancelled');
  error.name = 'AbortError';
  return error;
}
