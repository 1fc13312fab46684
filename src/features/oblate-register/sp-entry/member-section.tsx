import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useLookup } from '@/api/use-lookup';
import { deepEqual } from '@/common/form';
import { digits, FAMILY_CODE_LENGTH } from '@/common/input';
import type { FamilyCodeMember } from '@/session/records';
import { codeAmong, fetchFamilyCodeMembers, nameOf } from '@/shared-views/family/family-members';
import { ChoiceSheet } from '@/ui/forms/choice';
import { SecondaryInput } from '@/ui/forms/field';
import { TextInput } from '@/ui/forms/text-input';
import { PremiumLoader } from '@/ui/layers/full-screen-loader';
import { OpeningCover } from '@/ui/shield';

import type { FormOf } from '../entry/fields';
import type { EntryMode } from '../entry/records';
import { fetchMember } from '../queries';
import { fieldsOf, isLocked, startedOver, type MemberQuery, type SPEntryRecord } from './records';

/** The person's name, followed by the day of his last offering. */
function nameAndLastDay(person: FamilyCodeMember) {
  const last = person.mem_last_transaction_date;
  return last === undefined || last === null || last === ''
    ? nameOf(person)
    : `${nameOf(person)}   ${last}`;
}

type Props = {
  form: FormOf<SPEntryRecord>;
  mode: EntryMode;
  onClear: () => void;
};

/** Finds the member whom the entry is about: by his family, or by his serial number. */
export function MemberSection({ form, mode, onClear }: Props) {
  const { data } = form.state;
  const { familyCode, memKey = '' } = data;
  const isFound = Boolean(familyCode || data.devoteeFirstName);
  const [typed, setTyped] = useState('');
  const [family, setFamily] = useState<FamilyCodeMember[] | null>(null);
  const [picking, setPicking] = useState(false);
  /** The fields of the member found last, kept while another serial number is typed. */
  const [about, setAbout] = useState<Partial<SPEntryRecord> | null>(null);

  const member = useLookup(
    async (asked: MemberQuery, signal) => {
      const fields = fieldsOf((await fetchMember(asked, signal)) ?? {}, asked);
      if (!fields) throw new Error('No member found');
      return fields;
    },
    (fields) => {
      const isAnother = about && !deepEqual(about, fields);
      form.setFields((filled) => ({ ...(isAnother && startedOver(filled, mode)), ...fields }));
      setAbout(fields);
    },
  );

  const persons = useLookup(fetchFamilyCodeMembers, (found) => {
    setFamily(found);
    Keyboard.dismiss();
    setPicking(found.length > 0);
  });

  function type(code: string) {
    setTyped(code);
    if (code.length === FAMILY_CODE_LENGTH) persons.run(code);
    else persons.drop();
  }

  /** As long as no family is found, only the typed code is dropped. */
  function retype() {
    setTyped('');
    setFamily(null);
  }

  /**
   * Another serial number is another person: the data found for the former one are stale, and
   * reset.
   */
  function typeSerial(text: string) {
    const nobody = isFound ? fieldsOf({ philData: {} }, {}) : null;
    form.setFields({ ...nobody, memKey: digits(text) });
  }

  function findBySerial() {
    if (!memKey) return;
    // A late answer for the family code would open its picker over the member found here.
    persons.drop();
    member.run({ memKey });
  }

  return (
    <>
      {family ? (
        <>
          <SecondaryInput
            label="Family Code*"
            prompt="Select Member"
            value={familyCode || (family.length ? undefined : typed)}
            onPress={() => setPicking(true)}
            onClear={family.length ? onClear : retype}
            error={family.length ? null : 'No family has this code'}
          />
          <ChoiceSheet
            open={picking}
            onClose={() => setPicking(false)}
            title="Select Member"
            rows={family}
            text={nameAndLastDay}
            subtitle={(person) => codeAmong(person, family)}
            onChoose={({ mem_key }) => member.run({ memCode: mem_key, familyCode: typed })}
          >
            <OpeningCover />
          </ChoiceSheet>
        </>
      ) : (
        <TextInput
          label="Family Code*"
          placeholder="Enter family code of member"
          keyboardType="number-pad"
          value={familyCode || typed}
          clean={(text) => digits(text, FAMILY_CODE_LENGTH)}
          onChangeText={type}
          readOnly={Boolean(familyCode)}
          error={isFound && isLocked(data) ? 'This member has no family code' : null}
          busy={persons.busy}
          icon={{
            name: memKey ? 'close' : 'search',
            type: 'Ionicons',
            label: 'Clear family code',
            onPress: typed && !isFound ? retype : onClear,
          }}
        />
      )}
      <TextInput
        label="KX Serial Number"
        placeholder="Enter KX Serial Number"
        keyboardType="number-pad"
        value={memKey}
        onChangeText={typeSerial}
        readOnly={family !== null}
        icon={
          family
            ? undefined
            : {
                name: 'search',
                type: 'Ionicons',
                label: 'Find by serial number',
                onPress: findBySerial,
              }
        }
      />
      <PremiumLoader open={member.busy} title="Loading" onCancel={member.drop} />
    </>
  );
}
