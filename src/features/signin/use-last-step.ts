import { useRef } from 'react';

import { mayBeDone } from '@/api/api-error';
import { failureText, isCancelled, type FailureMeta } from '@/api/failures';
import { showDone } from '@/api/show-done';
import { useAction } from '@/api/use-action';
import { useNetwork } from '@/common/use-network';

const MAY_HAVE_WORKED = 'It may have worked: try to sign in.';

/** A refusal that a finished flow explains. Any other, as of a wrong code, proves it unfinished. */
const MAY_BE_OVER = /session|already/i;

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
  const inDoubt = useRef(false);
  const isOffline = useNetwork()?.online === false;

  async function attempt(...args: Args) {
    try {
      await write(...args);
    } catch (failure) {
      const isUnsure = mayBeDone(failure);
      // It never left the phone.
      if (isUnsure && isOffline) throw failure;
      if (isUnsure) inDoubt.current = true;
      else if (!MAY_BE_OVER.test(failureText(failure))) inDoubt.current = false;
      if (!inDoubt.current || isCancelled(failure)) throw failure;
      const refusal = isUnsure ? '' : `${failureText(failure)}\n`;
      throw new Error(refusal + MAY_HAVE_WORKED);
    }
  }

  return useAction(attempt, { ...options, onLeft: () => showDone(doneText) });
}
