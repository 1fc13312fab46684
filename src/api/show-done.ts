import { showToast, TOAST_MS, toastRef } from '@/common/toast';

import type { FailureMeta } from './failures';

/** Tells that a write went through: in the service's own words, where it sends any, else in ours. */
export function showDone(
  message: string,
  fallback = '',
  { toastMs = TOAST_MS.usual, simple }: Omit<FailureMeta, 'silent'> = {},
) {
  const text = message || fallback;
  if (simple) showToast(text, 'success', simple === 'top' ? 'top' : 'bottom');
  else toastRef.current?.show({ text, duration: toastMs });
}
