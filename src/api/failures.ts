import { SOMETHING_WENT_WRONG, toastRef } from '@/common/toast';

/** How a request's failure is told, where it isn't the usual toast for two seconds. */
export type FailureMeta = {
  /** The caller shows the failure itself, or needs no word of it. */
  silent?: boolean;
  toastMs?: number;
};

export function failureText(error: unknown): string {
  const message = (error as { message?: unknown } | null)?.message;
  return typeof message === 'string' && message ? message : SOMETHING_WENT_WRONG;
}

/** The one place where failed reads and writes reach the user. */
export function reportFailure(error: unknown, { silent, toastMs = 2000 }: FailureMeta = {}) {
  if (silent || (error as { name?: unknown } | null)?.name === 'AbortError') return;
  toastRef.current?.show({ type: 'error', text: failureText(error), duration: toastMs });
}
