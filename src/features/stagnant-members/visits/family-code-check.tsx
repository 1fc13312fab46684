import { useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';

import { showSuccess } from '@/api/show-success';
import { useIsInFlight } from '@/api/unsent';
import { useLookup } from '@/api/use-lookup';
import { digits, FAMILY_CODE_LENGTH } from '@/common/input';
import { navigate } from '@/common/navigation';
import { linkFields, useLoadRecord, useMayUpdate } from '@/features/member-update';
import type { FamilyCodeMember } from '@/session/records';
import { RadioButtonUpdate } from '@/shared-views/family/family-code-modal';
import { askFamily } from '@/shared-views/family/family-members';
import { usePersonCheck } from '@/shared-views/family/use-person-check';
import { PrimaryButton } from '@/ui/buttons';
import { SearchField } from '@/ui/forms/search-field';
import { BottomBar } from '@/ui/layers/bottom-bar';
import { PrimaryText } from '@/ui/text';

import type { VisitedMember } from '../records';
import { VISIT } from './queries';
import type { VisitStart } from './records';

type Props = {
  member: VisitedMember;
  /** Begins a visit, with the person picked in the family or without a family code. */
  onVisit: (start: VisitStart) => void;
};

/** Finds out who in a family the member is, before a visit or a correction. */
export function VerifyFamilyCode({ member, onVisit }: Props) {
  const [code, setCode] = useState('');
  /** The persons with this family code. Undefined until the code was checked. */
  const [family, setFamily] = useState<FamilyCodeMember[]>();
  /** A new object for each choice: the form then takes the person, even if he was picked before. */
  const [start, setStart] = useState<VisitStart>({});
  const { person } = start;
  const lookup = useLookup(askFamily, ({ members, message }) => {
    setFamily(members);
    if (message) showSuccess(message);
  });
  const isSending = useIsInFlight(VISIT, member.SL_NO);
  const { check, forget, question } = usePersonCheck({
    name: member.dikshyarthi_name,
    onSure: (picked) => setStart({ person: picked }),
    forVisit: true,
  });

  function type(text: string) {
    setCode(text);
    // The result is stale: it belongs to the former code.
    lookup.drop();
    forget();
    setFamily(undefined);
    setStart({});
  }

  function verify() {
    Keyboard.dismiss();
    if (code.length === FAMILY_CODE_LENGTH) lookup.run(code);
  }

  return (
    <View style={styles.fill}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        <SearchField
          label="Family code:"
          placeholder="Enter family code"
          keyboardType="number-pad"
          returnKeyType="done"
          value={code}
          clean={(text) => digits(text, FAMILY_CODE_LENGTH)}
          onChangeText={type}
          onSearch={verify}
        />
        <PrimaryButton
          outlined
          title="Verify FC"
          disabled={code.length < FAMILY_CODE_LENGTH}
          busy={lookup.busy}
          onPress={verify}
        />
        {family?.length === 0 && <PrimaryText role="status">No family has this code</PrimaryText>}
        <View role="radiogroup" style={styles.family}>
          {family?.map((one, index) => (
            <RadioButtonUpdate
              key={index}
              member={one}
              family={family}
              chosen={one === person}
              onPress={() => check(one)}
            />
          ))}
        </View>
      </ScrollView>
      <BottomBar style={styles.buttons}>
        <PrimaryButton
          critical={!person}
          title={person ? 'Proceed to visit' : 'I don’t a have family code'}
          // While a visit is being sent, no other person may get into its form.
          busy={isSending}
          disabled={isSending}
          onPress={() => onVisit(start)}
        />
        <UpdateButton member={member} person={person} />
      </BottomBar>
      {question}
    </View>
  );
}

type UpdateProps = { member: VisitedMember; person: FamilyCodeMember | undefined };

/** Opens the correction of the member's record, for users with the right to correct records. */
function UpdateButton({ member, person }: UpdateProps) {
  const mayUpdate = useMayUpdate();
  const record = useLoadRecord((found) => {
    if (!person) return;
    const { mem_family_code: memberFamilyCode } = person;
    const memberData = { ...found, memberFamilyCode, ...linkFields(person) };
    const params = { memberData, isPicked: true };
    navigate('ReSubmit', { screen: 'UpdateStepper', params });
  });
  if (!mayUpdate) return null;
  return (
    <PrimaryButton
      outlined
      title={person ? 'Proceed with updation' : 'Verify family code to enable'}
      disabled={!person}
      busy={record.loading !== undefined}
      onPress={() => record.load(Number(member.SL_NO))}
    />
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  page: { padding: 20, gap: 20 },
  family: { gap: 12 },
  buttons: { gap: 12, paddingHorizontal: 20, paddingVertical: 12 },
});
