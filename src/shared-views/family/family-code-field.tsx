import { useState } from 'react';
import { Keyboard } from 'react-native';

import { showSuccess } from '@/api/show-success';
import { useLookup } from '@/api/use-lookup';
import { digits, FAMILY_CODE_LENGTH } from '@/common/input';
import { useThemeColors } from '@/common/theme';
import { showError } from '@/common/toast';
import type { FamilyCodeMember } from '@/session/records';
import { TextInput } from '@/ui/forms/text-input';
import { useBlockSubmit } from '@/ui/forms/use-block-submit';

import { FamilyCodeModal } from './family-code-modal';
import { askFamily } from './family-members';
import { usePersonCheck } from './use-person-check';

type Props = {
  label: string;
  code: string;
  /** Every change of the code; a person linked by the former one is linked no more. */
  onChange: (code: string) => void;
  /** Who must be found in the family, unless `anyone` in it may be meant. */
  name?: string | null;
  anyone?: boolean;
  /** Told in place of a look-up while there is no name yet. */
  nameFirst?: string;
  /** See `usePersonCheck`. */
  forVisit?: boolean;
  /** Shows what the service says of the code. */
  tellsAnswer?: boolean;
  /**
   * The person in the family who is meant, once there is no doubt about it, and the code to keep: his
   * own. That of the field may be half a one, or another record's by now.
   */
  onLink: (person: FamilyCodeMember, familyCode: string) => void;
  linked: boolean;
  error?: string | null;
};

const INVALID = 'please enter valid family code';

/** A family code that only counts once the user has picked the person in that family. */
export function FamilyCodeField(props: Props) {
  const { label, code, onChange, name, anyone, nameFirst, onLink, linked, error } = props;
  const { forVisit, tellsAnswer } = props;
  const { buttonBackground } = useThemeColors();
  const [family, setFamily] = useState<FamilyCodeMember[]>();
  const [picking, setPicking] = useState(false);
  /** Chosen in the picker while that closes. */
  const [picked, setPicked] = useState<FamilyCodeMember>();
  const { check, forget, question } = usePersonCheck({ name, onSure: link, forVisit });
  const complete = code.length === FAMILY_CODE_LENGTH;

  const lookup = useLookup(askFamily, ({ members, message }) => {
    if (tellsAnswer && message) showSuccess(message);
    Keyboard.dismiss();
    setFamily(members);
    setPicking(members.length > 0);
  });

  // Sent meanwhile, the form would go without the person who is picked then.
  useBlockSubmit(lookup.busy || picked !== undefined);

  function ask(asked: string) {
    if (nameFirst && !name) return showError(nameFirst);
    if (!asked || (forVisit && asked.length < FAMILY_CODE_LENGTH)) return showError(INVALID);
    lookup.run(asked);
  }

  function type(next: string) {
    onChange(next);
    // All of this is stale: it belongs to the former code.
    setFamily(undefined);
    setPicking(false);
    setPicked(undefined);
    forget();
    lookup.drop();
    if (next.length === FAMILY_CODE_LENGTH) ask(next);
  }

  function link(person: FamilyCodeMember) {
    const own = String(person.mem_family_code ?? '');
    if (own.length < FAMILY_CODE_LENGTH) return showError(INVALID);
    onLink(person, own);
  }

  /** A question about the person comes once the picker is gone. */
  function judge() {
    if (picked) (anyone ? link : check)(picked);
    setPicked(undefined);
  }

  return (
    <>
      <TextInput
        label={label}
        placeholder="Enter family code"
        keyboardType="number-pad"
        value={code}
        clean={(text) => digits(text, FAMILY_CODE_LENGTH)}
        onChangeText={type}
        // The form's own message would only say that the code isn't verified.
        error={code && family?.length === 0 ? 'No family has this code' : error}
        busy={lookup.busy}
        icon={{
          name: 'shield-check',
          type: linked ? 'MaterialCommunityIcons' : 'Octicons',
          color: complete ? buttonBackground : undefined,
          label: linked ? 'Verified, verify again' : 'Verify family code',
          onPress: () => ask(code),
        }}
      />
      <FamilyCodeModal
        open={picking}
        onClose={() => setPicking(false)}
        onClosed={judge}
        members={family ?? []}
        onSelect={setPicked}
      />
      {question}
    </>
  );
}
