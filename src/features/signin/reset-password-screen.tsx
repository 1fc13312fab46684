import { useState } from 'react';

import { useAction } from '@/api/use-action';
import { isEmail, withoutBlanks } from '@/common/input';
import { navigate } from '@/common/navigation';
import { PrimaryButton } from '@/ui/buttons';
import { TextInput } from '@/ui/forms/text-input';

import { SignInFrame } from './frame';
import { sendResetCode } from './queries';

/** Has the code for a new password sent to the user's e-mail address. */
export function ResetPassword() {
  const [email, setEmail] = useState('');
  const send = useAction(sendResetCode, {
    onSuccess: (sent, to) => navigate('VerifyOTP', { data: { email: to, ...sent } }),
  });

  return (
    <SignInFrame title="Reset password" closable>
      <TextInput
        label="Registered email address*"
        placeholder="Enter your email address"
        autoComplete="email"
        returnKeyType="done"
        value={email}
        clean={withoutBlanks}
        onChangeText={setEmail}
      />
      <PrimaryButton
        title="Reset password"
        busy={send.busy}
        disabled={!isEmail(email)}
        onPress={() => send.run(email)}
      />
    </SignInFrame>
  );
}
