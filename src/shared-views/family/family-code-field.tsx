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
  /** Runs at every change of the code. Unlink the person here: he belongs to the former code. */
  onChange: (code: string) => void;
  /** The name of the person to be found in the family. With `anyone`, any member will do. */
  name?: string | null;
  anyone?: boolean;
  /** The message that the user gets instead of a look-up while there is no name yet. */
  nameFirst?: string;
  /** See `usePersonCheck`. */
  forVisit?: boolean;
  /** Shows the service's message about the code. */
  tellsAnswer?: boolean;
  /**
   * Gets the picked person, once there is no doubt about him, and the code to keep. It is his own:
   * the field may hold only half a code, or another record's by now.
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
  /** The person chosen in the picker, kept until the picker has closed. */
  const [picked, setPicked] = useState<FamilyCodeMember>();
  const { check, forget, question } = usePersonCheck({ name, onSure: link, forVisit });
  const complete = code.length === FAMILY_CODE_LENGTH;

  const lookup = useLookup(askFamily, ({ members, message }) => {
    if (tellsAnswer && message) showSuccess(message);
    Keyboard.dismiss();
    setFamily(members);
    setPicking(members.length > 0);
  });

  // If the form were sent now, it would lack the person who is about to be picked.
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

  /** Runs once the picker is gone, as it may open a question about the person. */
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
