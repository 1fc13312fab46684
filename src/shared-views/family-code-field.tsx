import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useLookup } from '@/api/use-lookup';
import { digits, FAMILY_CODE_LENGTH } from '@/common/input';
import { matchPhonetically } from '@/common/match-phonetically';
import { useThemeColors } from '@/common/theme';
import { toastRef } from '@/common/toast';
import type { FamilyCodeMember } from '@/session/records';
import { TextInput } from '@/ui/forms/text-input';

import { familyMembers } from './family/family-members';
import { AreYouSureModal, FamilyCodeModal } from './family-code-modal';

const NEVER_OFFERED =
  'This person has never deposited ishtraviti so the member couldn’t\u00a0be\u00a0updated';

const neverOffered = ({ mem_last_transaction_date: last }: FamilyCodeMember) =>
  !last || String(last) === '0';

type Props = {
  label: string;
  code: string;
  /** Every change of the code; a person linked by the former one is linked no more. */
  onChange: (code: string) => void;
  /** Who must be found in the family, unless `anyone` in it may be meant. */
  name?: string | null;
  anyone?: boolean;
  /** The person in the family who is meant, once there is no doubt about it. */
  onLink: (person: FamilyCodeMember) => void;
  linked: boolean;
  error?: string | null;
};

/** A family code that only counts once the user has picked the person in that family. */
export function FamilyCodeField(props: Props) {
  const { label, code, onChange, name, anyone, onLink, linked, error } = props;
  const { buttonBackground } = useThemeColors();
  /** The persons of the last code that was looked up. */
  const [family, setFamily] = useState<FamilyCodeMember[] | null>(null);
  const [picking, setPicking] = useState(false);
  /** Picked, but called by another name. */
  const [doubtful, setDoubtful] = useState<FamilyCodeMember | null>(null);
  const [asking, setAsking] = useState(false);
  /** Stays while the question about it goes away. */
  const [pickedName, setPickedName] = useState('');
  const complete = code.length === FAMILY_CODE_LENGTH;

  const lookup = useLookup(familyMembers, (members) => {
    Keyboard.dismiss();
    setFamily(members);
    setPicking(members.length > 0);
  });

  function stopAsking() {
    setAsking(false);
    setDoubtful(null);
  }

  function type(typed: string) {
    const next = digits(typed, FAMILY_CODE_LENGTH);
    onChange(next);
    // What is still open belongs to the former code.
    setFamily(null);
    setPicking(false);
    stopAsking();
    if (next.length === FAMILY_CODE_LENGTH) lookup.run(next);
    else lookup.drop();
  }

  function pick(person: FamilyCodeMember) {
    if (anyone) return onLink(person);
    if (neverOffered(person)) {
      toastRef.current?.show({ type: 'error', text: NEVER_OFFERED, duration: 2000 });
      return;
    }
    setPickedName(`${person.mem_name} ${person.mem_surname}`);
    if (matchPhonetically(name, person.mem_name)) onLink(person);
    else setDoubtful(person);
  }

  return (
    <>
      <TextInput
        label={label}
        placeholder="Enter family code"
        keyboardType="number-pad"
        value={code}
        onChangeText={type}
        error={error || (family?.length === 0 ? 'No family has this code' : null)}
        busy={lookup.busy}
        icon={{
          name: 'shield-check',
          type: linked ? 'MaterialCommunityIcons' : 'Octicons',
          color: complete ? buttonBackground : undefined,
          label: linked ? 'Verified, verify again' : 'Verify family code',
          onPress: complete || (anyone && code) ? () => lookup.run(code) : undefined,
        }}
      />
      <FamilyCodeModal
        open={picking}
        onClose={() => setPicking(false)}
        onClosed={() => setAsking(doubtful !== null)}
        members={family ?? []}
        onSelect={pick}
      />
      <AreYouSureModal
        open={asking}
        names={[name ?? '', pickedName]}
        onClose={stopAsking}
        onContinue={() => {
          if (doubtful) onLink(doubtful);
          stopAsking();
        }}
      />
    </>
  );
}
