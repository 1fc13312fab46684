import { showToast, toastRef } from '@/common/toast';

import type { Answer } from './answers';
import type { FailureMeta } from './failures';

/** Tells that a write went through: in the service's own words, where it sends any, else in ours. */
export function showDone(
  answer: Answer<unknown> | string | undefined,
  fallback = '',
  { toastMs = 2000, simple }: Omit<FailureMeta, 'silent'> = {},
) {
  const message = typeof answer === 'string' ? answer : answer?.message;
  const text = (typeof message === 'string' && message) || fallback;
  if (simple) showToast(text, 'success', simple === 'top' ? 'top' : 'bottom');
  else toastRef.current?.show({ text, duration: toastMs });
}
