import { useEffect, useEffectEvent, useState } from 'react';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { resetAndNavigate } from '@/common/navigation';
import { useSession } from '@/session/context';
import { requestSignIn } from '@/session/sign-in-request';
import { PrimaryButton } from '@/ui/buttons';
import { CODE_LENGTH, CodeField } from '@/ui/forms/code-field';
import { ResendLink } from '@/ui/forms/resend-link';
import { useResend } from '@/ui/forms/use-resend';

import { SignInFrame, useRouteData } from './frame';
import { checkResetCode, sendResetCode } from './queries';
import type { PasswordReset } from './records';

/** Takes the code for a new password: sent by e-mail, or by phone if sign-in forces the reset. */
export function VerifyPassword() {
  const { pendingResetPassword, clearPendingResetPassword } = useSession();
  const [reset, setReset] = useState(useRouteData<PasswordReset>());
  const [code, setCode] = useState('');
  const { email = '', forcePwdReset, attemptsLeft = 0 } = reset;
  const channel = forcePwdReset ? 'phone' : 'email';

  const leave = useEffectEvent(clearPendingResetPassword);
  useEffect(() => () => leave(), []);

  const check = useAction(checkResetCode, {
    onSuccess: ({ message, data }) => {
      showSuccess(message);
      resetAndNavigate('Resetsuccess', { data: { ...reset, ...data } });
    },
  });
  const resend = useResend(
    // Only a sign-in makes the service send a code to the phone.
    () => (forcePwdReset ? requestSignIn(email, pendingResetPassword ?? '') : sendResetCode(email)),
    {
      onSuccess: (sent) => {
        setReset({ ...reset, sessionId: sent?.sessionId, attemptsLeft: sent?.attemptsLeft });
        showSuccess(`Attempts Left: ${sent?.attemptsLeft}`);
      },
    },
  );

  return (
    <SignInFrame title="Reset password" closable>
      <CodeField
        label={forcePwdReset ? 'Phone OTP' : 'Email OTP'}
        placeholder={`Enter OTP sent on your ${channel}`}
        length={CODE_LENGTH}
        value={code}
        onChange={setCode}
      />
      <PrimaryButton
        title="Verify Identity"
        busy={check.busy}
        disabled={code.length < CODE_LENGTH}
        onPress={() => check.run(reset, code)}
      />
      <ResendLink {...resend.link} faint={attemptsLeft <= 0} />
    </SignInFrame>
  );
}
