import { CancelledError } from '@tanstack/react-query';

import { showToast, SOMETHING_WENT_WRONG, toastRef } from '@/common/toast';

/** How the report of a failed request differs from the usual toast. */
export type FailureMeta = {
  /** The caller shows the failure itself, or the user needn't know of it. */
  silent?: boolean;
  toastMs?: number;
  /** Replaces the failure's own message. */
  text?: string;
  /** Names the record that the request is about: the text begins with it. */
  about?: string;
  /** Uses the simple toast, at the bottom of the screen; "top" where a sheet stands there. */
  simple?: boolean | 'top';
};

/**
 * The messages of JavaScript errors, such as a `TypeError`, and of TanStack Query aren't meant for
 * users.
 */
const isTechnical = (error: unknown) =>
  error instanceof Error &&
  (error.name !== 'Error' || error.message.endsWith(' data is undefined'));

export function failureText(error: unknown): string {
  const message = (error as { message?: unknown } | null)?.message;
  const isText = typeof message === 'string' && message !== '' && !isTechnical(error);
  return isText ? message : SOMETHING_WENT_WRONG;
}

/** Aborted by an unmount, a newer request or a sign-out. */
export const isCancelled = (error: unknown) =>
  error instanceof CancelledError || (error as { name?: unknown } | null)?.name === 'AbortError';

export const withSubject = (text: string, { about }: FailureMeta) =>
  about ? `${about}: ${text}` : text;

/** The one place where failed reads and writes reach the user. Returns the text that was shown. */
export function reportFailure(error: unknown, meta: FailureMeta = {}) {
  const { silent, toastMs, simple } = meta;
  if (silent || isCancelled(error)) return undefined;
  const text = withSubject(meta.text ?? failureText(error), meta);
  if (simple) showToast(text, 'error', simple === 'top' ? 'top' : 'bottom');
  else toastRef.current?.show({ type: 'error', text, duration: toastMs });
  return text;
}
