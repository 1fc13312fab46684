import { useState } from 'react';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { useResend } from '@/ui/forms/use-resend';

import type { Step } from './queries';

const meta = { simple: 'top' } as const;

type Options = {
  /** The session of a code that was sent before. */
  session?: string;
  send: () => Promise<Step>;
  check: (code: string, session: string) => Promise<Step>;
  onAccepted: (session: string) => void;
};

/** The state of a one-time code: sent, typed, checked. */
export function useCode({ session: first = '', send, check, onAccepted }: Options) {
  const [session, setSession] = useState(first);
  const [code, setCode] = useState('');

  const { link } = useResend(send, {
    onSuccess: (sent) => {
      showSuccess(sent.message, 'OTP sent', meta);
      setSession(sent.session);
    },
    meta,
    strict: true,
  });

  const verify = useAction(() => check(code, session), {
    onSuccess: (accepted) => {
      showSuccess(accepted.message, 'OTP verified', meta);
      setCode('');
      onAccepted(accepted.session);
    },
    onFailure: () => setCode(''),
    meta,
  });

  return { code, setCode, link, busy: verify.busy, verify: () => void verify.run() };
}

export type Code = ReturnType<typeof useCode>;
