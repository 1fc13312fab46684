import { useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';

import { useLookup } from '@/api/use-lookup';
import { digits, FAMILY_CODE_LENGTH } from '@/common/input';
import { PermissionsMapper } from '@/common/permission-names';
import { useSession } from '@/session/context';
import { FCdetailsRender } from '@/shared-views/members/family-status-card';
import type { FamilyUpdateStatus } from '@/shared-views/members/records';
import { useContactReveal } from '@/shared-views/members/use-contact-reveal';
import { useMemberDetails } from '@/shared-views/members/use-member-details';
import { PrimaryButton } from '@/ui/buttons';
import { clearingCross, TextInput } from '@/ui/forms/text-input';
import { SkeletonLoader } from '@/ui/skeleton';
import { PrimaryText } from '@/ui/text';

import { fetchContactNumber, fetchFamily } from './queries';

/** Shows how far the records of a whole family have come. */
export function AreYouUpdatescreen() {
  const [code, setCode] = useState('');
  const [family, setFamily] = useState<FamilyUpdateStatus[]>([]);
  /** The code whose family shows: checking it again needs an edit. */
  const [checked, setChecked] = useState('');
  const { run, drop, busy } = useLookup(fetchFamily, (persons, familyCode) => {
    setFamily(persons);
    setChecked(familyCode);
  });
  const details = useDetailsWithContact();
  const complete = code.length === FAMILY_CODE_LENGTH;

  function type(typed: string) {
    setCode(digits(typed, FAMILY_CODE_LENGTH));
    setChecked('');
  }

  function clear() {
    drop();
    type('');
    setFamily([]);
  }

  function check() {
    Keyboard.dismiss();
    run(code);
  }

  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
      <PrimaryText role="heading" aria-level={2} style={styles.title}>
        {'Family member’s\nupdation status'}
      </PrimaryText>
      <PrimaryText>Check your family’s kx updation status</PrimaryText>
      <TextInput
        label="Family code"
        placeholder="Enter family code"
        keyboardType="number-pad"
        returnKeyType="search"
        value={code}
        onChangeText={type}
        onSubmitEditing={check}
        icon={code ? { ...clearingCross, label: 'Clear family code', onPress: clear } : undefined}
      />
      <PrimaryButton
        title={complete ? 'Check' : 'Enter 12 digit FC'}
        disabled={!complete || code === checked}
        busy={busy}
        onPress={check}
      />
      {busy ? (
        <SkeletonLoader type="card" />
      ) : (
        <View>
          {family.map((person, index) => (
            <FCdetailsRender
              key={index}
              person={person}
              loading={person.mk !== undefined && person.mk === details.loadingSerial}
              onMore={details.show}
            />
          ))}
        </View>
      )}
      {!busy && !family.length && (
        <View style={styles.empty}>
          {checked ? <PrimaryText role="status">No data found</PrimaryText> : null}
          <PrimaryText>Search by any Familycode</PrimaryText>
        </View>
      )}
      {details.layers}
    </ScrollView>
  );
}

/** The full record of a family's member, with the contact number for users who may see it there. */
function useDetailsWithContact() {
  const { getGlobalPermissionFromPage } = useSession();
  const [{ st, dn }, setPlace] = useState<FamilyUpdateStatus>({});
  const rights = getGlobalPermissionFromPage('Are You Updated', 1, 'Master Search', st, dn);
  const contact = useContactReveal({
    allowed: rights.includes(PermissionsMapper.CAN_ACCESS_CONTACT),
    numberOf: fetchContactNumber,
  });
  const details = useMemberDetails({ showUpdatedBy: true, onContact: contact.reveal });

  function show(person: FamilyUpdateStatus) {
    setPlace(person);
    details.show({ serial: person.mk ?? '', state: person.st });
  }

  return {
    show,
    loadingSerial: details.loadingSerial,
    layers: (
      <>
        {details.sheet}
        {contact.dialog}
      </>
    ),
  };
}

const styles = StyleSheet.create({
  page: { padding: 20, paddingBottom: 40, gap: 16 },
  title: { fontFamily: 'Recoleta-Medium', fontSize: 26 },
  empty: { alignItems: 'center', gap: 12, padding: 24 },
});
