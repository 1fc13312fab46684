import { useState } from 'react';
import { Keyboard } from 'react-native';

import { showNotice } from '@/common/notice';
import { PrimaryButton } from '@/ui/buttons';

import { DoneSheet } from './done-sheet';
import { SignInFrame, useRouteData } from './frame';
import { NewPasswordFields, useNewPassword } from './new-password';
import { changePassword } from './queries';
import type { PasswordReset } from './records';
import { useLastStep } from './use-last-step';

const DONE = 'We’ve successfully reset your password';

/** Takes the new password after the user has entered the right code. */
export function ResetSuccess() {
  const reset = useRouteData<PasswordReset>();
  const { password, repetition, accepted, fields } = useNewPassword(reset);
  const [done, setDone] = useState(false);
  const change = useLastStep(changePassword, { doneText: DONE, onSuccess: () => setDone(true) });

  function remind() {
    if (password) return;
    Keyboard.dismiss();
    showNotice('Please enter new password first', '');
  }

  function confirm() {
    Keyboard.dismiss();
    change.run(reset, { newPassword: password, confirmPassword: repetition });
  }

  return (
    <SignInFrame title="Reset password" closable>
      <NewPasswordFields
        {...fields}
        first={{ label: 'New password*', placeholder: 'New Password' }}
        second={{ label: 'Re-enter password*', placeholder: 'Re-enter Password' }}
        onFocusSecond={remind}
      />
      <PrimaryButton
        title="Confirm password"
        busy={change.busy}
        disabled={!accepted}
        onPress={confirm}
      />
      <DoneSheet
        open={done}
        onClose={() => setDone(false)}
        title={DONE}
        subtitle="Your new credentials are active"
        button="Login"
      />
    </SignInFrame>
  );
}
