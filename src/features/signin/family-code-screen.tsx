import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useAction } from '@/api/use-action';
import { useLookup } from '@/api/use-lookup';
import { FAMILY_CODE_LENGTH } from '@/common/input';
import { navigate } from '@/common/navigation';
import type { FamilyCodeMember } from '@/session/records';
import { FamilyCodeModal } from '@/shared-views/family/family-code-modal';
import { PrimaryButton } from '@/ui/buttons';
import { TextInput } from '@/ui/forms/text-input';

import { SignInFrame, useRouteData } from './frame';
import { listFamily, sendMemberCode } from './queries';
import type { FamilyCodeCheck } from './records';

/** Lets the user name their family and pick themselves among its members. */
export function VerifyFCScreen() {
  const { sessionId } = useRouteData<FamilyCodeCheck>();
  const [fcode, setFcode] = useState('');
  const [family, setFamily] = useState<FamilyCodeMember[]>([]);
  const [picking, setPicking] = useState(false);
  const complete = fcode.length === FAMILY_CODE_LENGTH;

  const list = useLookup(listFamily, (members) => {
    setFamily(members);
    setPicking(true);
  });
  const choose = useAction(sendMemberCode, {
    onSuccess: (sent, check) => navigate('VerifyMemberscreen', { data: { ...check, ...sent } }),
  });

  function edit(text: string) {
    list.drop();
    setFcode(text);
  }

  function submit() {
    Keyboard.dismiss();
    list.run({ fcode, sessionId });
  }

  return (
    <SignInFrame title="Login to kx" subtitle="Help us to verify your family code" link="register">
      <TextInput
        label="Family Code*"
        placeholder="Enter your family code"
        keyboardType="number-pad"
        maxLength={FAMILY_CODE_LENGTH}
        value={fcode}
        onChangeText={edit}
      />
      <PrimaryButton
        title={complete ? 'Continue' : 'Enter 12 digit FC'}
        busy={list.busy || choose.busy}
        disabled={!complete}
        onPress={submit}
      />
      <FamilyCodeModal
        open={picking}
        onClose={() => setPicking(false)}
        members={family}
        onSelect={(member) => choose.run({ sessionId, fcode, member })}
      />
    </SignInFrame>
  );
}
