import { isOutcomeUnknown } from '@/api/api-error';
import type { FailureMeta } from '@/api/failures';
import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { useNetwork } from '@/common/use-network';

const MAY_HAVE_WORKED = 'It may have worked: try to sign in.';

type Options = {
  onSuccess: () => void;
  /** Tells of the success whoever has gone back or closed the flow meanwhile. */
  doneText: string;
  meta?: FailureMeta;
};

/**
 * The write that ends a flow before sign-in. The service closes its session then: after a lost
 * response the retry is refused, though all is done, and only a sign-in can tell.
 */
export function useLastStep<Args extends unknown[]>(
  write: (...args: Args) => Promise<unknown>,
  { doneText, ...options }: Options,
) {
  const isOffline = useNetwork()?.online === false;
  const attempt = (...args: Args) =>
    write(...args).catch((failure: unknown) => {
      // Pressed offline, it never left the phone.
      throw isOutcomeUnknown(failure) && !isOffline ? new Error(MAY_HAVE_WORKED) : failure;
    });

  return useAction(attempt, { ...options, onSuccessAfterUnmount: () => showSuccess(doneText) });
}
