import { isOutcomeUnknown } from '@/api/api-error';
import type { FailureMeta } from '@/api/failures';
import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { useNetwork } from '@/common/use-network';

const MAY_HAVE_WORKED = 'It may have worked: try to sign in.';

type Options = {
  onSuccess: () => void;
  /** Tells a user who has left the screen meanwhile that the write has succeeded. */
  doneText: string;
  meta?: FailureMeta;
};

/**
 * The write that ends a flow before sign-in. The service then closes the flow's session. So after a
 * lost response it refuses a retry, although all is done, and only a sign-in can tell.
 */
export function useLastStep<Args extends unknown[]>(
  write: (...args: Args) => Promise<unknown>,
  { doneText, ...options }: Options,
) {
  const isOffline = useNetwork()?.online === false;
  const attempt = (...args: Args) =>
    write(...args).catch((failure: unknown) => {
      // A request that was started offline never left the phone.
      throw isOutcomeUnknown(failure) && !isOffline ? new Error(MAY_HAVE_WORKED) : failure;
    });

  return useAction(attempt, { ...options, onSuccessAfterUnmount: () => showSuccess(doneText) });
}
