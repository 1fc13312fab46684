import { useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';

import { useLookup } from '@/api/use-lookup';
import { digits, FAMILY_CODE_LENGTH } from '@/common/input';
import { PermissionsMapper } from '@/common/permission-names';
import { useSession } from '@/session/context';
import { fetchFamily } from '@/shared-views/family/fetch-family';
import { FCdetailsRender } from '@/shared-views/members/family-status-card';
import type { FamilyUpdateStatus } from '@/shared-views/members/records';
import { useContactReveal } from '@/shared-views/members/use-contact-reveal';
import { useMemberDetails } from '@/shared-views/members/use-member-details';
import { PrimaryButton } from '@/ui/buttons';
import { SearchField } from '@/ui/forms/search-field';
import { SkeletonLoader } from '@/ui/skeleton';
import { PrimaryText } from '@/ui/text';

import { fetchContactNumber } from './queries';

/** Shows how far the records of a whole family have come. */
export function AreYouUpdatescreen() {
  const [code, setCode] = useState('');
  /** The members under `code`, once it was checked: checking it again needs an edit. */
  const [family, setFamily] = useState<FamilyUpdateStatus[]>();
  const { run, drop, busy } = useLookup(fetchFamily, setFamily);
  const details = useDetailsWithContact();
  const complete = code.length === FAMILY_CODE_LENGTH;

  function type(typed: string) {
    setCode(digits(typed, FAMILY_CODE_LENGTH));
    // What was found, or is on its way, belongs to the former code.
    drop();
    setFamily(undefined);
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
      <SearchField
        label="Family code"
        placeholder="Enter family code"
        keyboardType="number-pad"
        value={code}
        onChangeText={type}
        onSearch={check}
      />
      <PrimaryButton
        title={complete ? 'Check' : 'Enter 12 digit FC'}
        disabled={!complete || family !== undefined}
        busy={busy}
        onPress={check}
      />
      {busy ? (
        <SkeletonLoader type="card" />
      ) : (
        <View>
          {family?.map((person, index) => (
            <FCdetailsRender
              key={index}
              person={person}
              loading={person.mk !== undefined && person.mk === details.loadingSerial}
              onMore={details.show}
            />
          ))}
        </View>
      )}
      {!busy && !family?.length && (
        <View style={styles.empty}>
          {family && <PrimaryText role="status">No data found</PrimaryText>}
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
