import { useState } from 'react';
import { Keyboard } from 'react-native';

import { showToast } from '@/common/toast';
import { PrimaryButton } from '@/ui/buttons';
import { CodeField } from '@/ui/forms/code-field';
import { ResendLink } from '@/ui/forms/resend-link';
import { useResend } from '@/ui/forms/use-resend';

import { DoneSheet } from './done-sheet';
import { SignInFrame, useRouteData } from './frame';
import { finishRegistration, sendEmailCode, sendPhoneCode } from './queries';
import type { Registration, SentCode } from './records';
import { useLastStep } from './use-last-step';

const DONE = 'Registration Done successfully!';

const meta = { simple: true };

/** Takes the codes sent to a new user's phone and e-mail address, and so ends the registration. */
export function VerifyNewUserScreen() {
  const [registration, setRegistration] = useState(useRouteData<Registration>());
  const [mobileOtp, setMobileOtp] = useState('');
  const [emailOtp, setEmailOtp] = useState('');
  const [done, setDone] = useState(false);

  const renew = (session: 'phoneSession' | 'emailSession') => (sent?: SentCode) => {
    setRegistration((current) => ({ ...current, [session]: sent?.sessionId }));
    showToast(`Attempts Left: ${sent?.attemptsLeft}`, 'info');
  };
  const byPhone = useResend(() => sendPhoneCode(registration), {
    onSuccess: renew('phoneSession'),
    meta,
  });
  const byEmail = useResend(() => sendEmailCode(registration), {
    onSuccess: renew('emailSession'),
    meta,
  });
  const finish = useLastStep(finishRegistration, {
    doneText: DONE,
    onSuccess: () => setDone(true),
    meta,
  });

  function handleSignUp() {
    Keyboard.dismiss();
    finish.run(registration, { emailOtp, mobileOtp });
  }

  const { mobile, email } = registration;
  return (
    <SignInFrame
      title="Phone & email verification"
      subtitle={mobile && `We’ve sent a code to ${mobile} and another one to ${email}`}
      link="login"
    >
      <CodeField
        label="Phone OTP*"
        placeholder="Enter OTP sent on phone"
        value={mobileOtp}
        onChange={setMobileOtp}
      />
      <ResendLink {...byPhone.link} />
      <CodeField
        label="Email OTP*"
        placeholder="Enter OTP sent on email"
        value={emailOtp}
        onChange={setEmailOtp}
      />
      <ResendLink {...byEmail.link} />
      <PrimaryButton title="Sign up" busy={finish.busy} onPress={handleSignUp} />
      <DoneSheet
        open={done}
        onClose={() => setDone(false)}
        title={DONE}
        subtitle="Please contact admin to approve"
      />
    </SignInFrame>
  );
}
