import { showToast, SOMETHING_WENT_WRONG, toastRef } from '@/common/toast';

/** How a request's failure is told, where it isn't the usual toast for two seconds. */
export type FailureMeta = {
  /** The caller shows the failure itself, or needs no word of it. */
  silent?: boolean;
  toastMs?: number;
  /** In the simple toast at the bottom of the screen. */
  simple?: boolean;
};

export function failureText(error: unknown): string {
  const message = (error as { message?: unknown } | null)?.message;
  return typeof message === 'string' && message ? message : SOMETHING_WENT_WRONG;
}

/** The one place where failed reads and writes reach the user. */
export function reportFailure(error: unknown, meta: FailureMeta = {}) {
  const { silent, toastMs = 2000, simple } = meta;
  if (silent || (error as { name?: unknown } | null)?.name === 'AbortError') return;
  if (simple) showToast(failureText(error), 'error');
  else toastRef.current?.show({ type: 'error', text: failureText(error), duration: toastMs });
}
