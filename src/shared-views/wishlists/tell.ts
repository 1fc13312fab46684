import type { FailureMeta } from '@/api/failures';
import { showToast, toastRef } from '@/common/toast';

/** Says how it went, in the same toast as the failures of the same screen. */
export function tell(
  type: 'success' | 'error',
  text: string | undefined,
  { simple, toastMs = 2000 }: FailureMeta = {},
) {
  if (!text) return;
  if (simple) showToast(text, type);
  else toastRef.current?.show({ type, text, duration: toastMs });
}
