import { showToast, toastRef } from '@/common/toast';

import { withSubject, type FailureMeta } from './failures';

/** Shows that a write went through: the service's own message, or `fallback` if there is none. */
export function showSuccess(
  message: string,
  fallback = '',
  meta: Omit<FailureMeta, 'silent'> = {},
) {
  const { toastMs, simple } = meta;
  const text = withSubject(message || fallback, meta);
  if (simple) showToast(text, 'success', simple === 'top' ? 'top' : 'bottom');
  else toastRef.current?.show({ text, duration: toastMs });
}
