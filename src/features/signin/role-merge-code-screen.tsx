import { useState } from 'react';

import { showToast } from '@/common/toast';
import { PrimaryButton } from '@/ui/buttons';
import { CodeField } from '@/ui/forms/code-field';
import { ResendLink } from '@/ui/forms/resend-link';
import { useResend } from '@/ui/forms/use-resend';

import { DoneSheet } from './done-sheet';
import { SignInFrame, useRouteData } from './frame';
import { checkRoleCode, sendRoleCode } from './queries';
import type { RoleMerge } from './records';
import { useLastStep } from './use-last-step';

const DONE = 'Successfuly set Primary Account!';

const meta = { simple: true };

/** Takes the code that was sent to the address given for the primary account. */
export function RoleMergeVerifyScreen() {
  const [merge, setMerge] = useState(useRouteData<RoleMerge>());
  const [code, setCode] = useState('');
  const [done, setDone] = useState(false);

  const check = useLastStep(checkRoleCode, {
    doneText: DONE,
    onSuccess: () => setDone(true),
    meta,
  });
  const resend = useResend(() => sendRoleCode(merge), {
    onSuccess: (sent) => {
      setMerge({ ...merge, ...sent });
      showToast(`Attempts: ${sent.attempts}`, 'info');
    },
    meta,
    strict: true,
  });

  return (
    <SignInFrame
      title="Login to kx"
      subtitle={`We’ve sent an authentication code on your email ‘${merge.verifiedEmail ?? ''}’`}
      link="register"
    >
      <CodeField
        label="Authentication code*"
        placeholder="Enter authentication code"
        value={code}
        onChange={setCode}
      />
      <PrimaryButton
        title="Verify Code"
        busy={check.busy || resend.busy}
        onPress={() => check.run(merge, code)}
      />
      <ResendLink {...resend.link} />
      <DoneSheet
        open={done}
        onClose={() => setDone(false)}
        title={DONE}
        subtitle="Please Login Now"
      />
    </SignInFrame>
  );
}
