import { useState } from 'react';

import { showToast } from '@/common/toast';
import { PrimaryButton } from '@/ui/buttons';
import { CODE_LENGTH, CodeField } from '@/ui/forms/code-field';
import { ResendLink } from '@/ui/forms/resend-link';
import { useResend } from '@/ui/forms/use-resend';

import { DoneSheet } from './done-sheet';
import { SignInFrame, useRouteData } from './frame';
import { checkMemberCode, sendMemberCode } from './queries';
import type { FamilyCodeCheck } from './records';
import { useLastStep } from './use-last-step';

const DONE = 'Family Code verified successfully!';

const meta = { simple: true };

/** Takes the code sent to the phone of the family member that the user has picked. */
export function VerifyMemberScreen() {
  const [member, setMember] = useState(useRouteData<FamilyCodeCheck>());
  const [code, setCode] = useState('');
  const [done, setDone] = useState(false);
  const { target, attempts = 0 } = member;
  const complete = code.length === CODE_LENGTH;

  const check = useLastStep(checkMemberCode, {
    doneText: DONE,
    onSuccess: () => setDone(true),
    meta,
  });
  const resend = useResend(() => sendMemberCode(member), {
    onSuccess: (sent) => {
      setMember({ ...member, ...sent });
      showToast(`Attempts: ${sent.attempts}`, 'info');
    },
    meta,
  });

  return (
    <SignInFrame
      title="Login to kx"
      subtitle={`We’ve sent an authentication code to your phone ending with ${String(target ?? '').slice(-5)}`}
      link="register"
    >
      <CodeField
        label="Authentication code*"
        placeholder="Enter authentication code"
        length={CODE_LENGTH}
        value={code}
        onChange={setCode}
      />
      <PrimaryButton
        title={complete ? 'Verify Code' : 'Enter 6 digits OTP'}
        busy={check.busy || resend.busy}
        disabled={!complete}
        onPress={() => check.run(member.session2Id, code)}
      />
      <ResendLink {...resend.link} faint={attempts <= 0} />
      <DoneSheet
        open={done}
        onClose={() => setDone(false)}
        title={DONE}
        subtitle="Please Login Now"
      />
    </SignInFrame>
  );
}
