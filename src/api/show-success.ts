import { showToast, toastRef } from '@/common/toast';

import { withSubject, type FailureMeta } from './failures';

/** Tells that a write went through: in the service's own words, where it sends any, else in ours. */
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
