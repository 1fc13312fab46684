import type { FailureMeta } from '@/api/failures';
import { useAction } from '@/api/use-action';

import { useResendCountdown } from './resend-link';

type Options<Sent> = {
  onSuccess: (sent: Sent) => void;
  meta?: FailureMeta;
  /** Keeps the user waiting after a failure too. */
  strict?: boolean;
};

/** Has a code sent again. The wait for the next one begins with the press. */
export function useResend<Sent>(send: () => Promise<Sent>, options: Options<Sent>) {
  const { seconds, start, stop } = useResendCountdown();
  const { run, busy } = useAction(() => {
    start();
    return send().catch((failure) => {
      if (!options.strict) stop();
      throw failure;
    });
  }, options);
  return { busy, link: { seconds, onPress: () => void run() } };
}
