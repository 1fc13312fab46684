import { StyleSheet, View } from 'react-native';

import { formatDate } from '@/common/dates';
import { withoutZeros } from '@/common/numbers';

import { CardRows, SerialChip } from '../cards/card-rows';
import { Section, type CardRow } from '../cards/record-card';
import { ACTIVE, INACTIVE, UNDETERMINED } from './record-status';
import type { MemberDetails } from './records';
import { useStatusText } from './use-status-text';

type Props = {
  member: MemberDetails;
  /** Names the field worker who last updated the record. */
  showUpdatedBy?: boolean;
  /** Makes the contact number a link; without it the number is plain text. */
  onContact?: (member: MemberDetails) => void;
};

const NONE = '---';
const UPDATED_AS: Record<number, string> = { [ACTIVE]: 'Active', [INACTIVE]: 'In-Active' };

/** The full record of one member, section by section. */
export function DevoteeDtails({ member, showUpdatedBy, onContact }: Props) {
  const statusText = useStatusText();
  const known = withoutZeros(member);
  const { memStatus, recordStatus } = known;
  const merged = member.memKeysMergeRecords ?? [];
  return (
    <View style={styles.record}>
      {showUpdatedBy && (
        <CardRows empty={NONE} rows={[{ label: 'Updated By', value: known.updatedByFWName }]} />
      )}

      {merged.length > 0 && (
        <Section title={member.isPrimary ? 'Merged SL. No.s' : 'Primary SL. No.'}>
          <View style={styles.chips}>
            {merged.map((serial) => (
              <SerialChip key={serial} serial={serial} />
            ))}
          </View>
        </Section>
      )}

      <Section
        title="Personal details"
        empty={NONE}
        rows={[
          { label: 'Name', value: known.fullName, empty: '', title: true },
          { label: 'Suggested name', value: known.suggestedMemberName },
          { label: "Guardian's name", value: known.guardianName, empty: '' },
          { label: 'Suggested guardian name', value: known.suggestedGuardianName },
          { label: "Ritwik's name", value: known.ritwikName, empty: '' },
          { label: 'Suggested ritwik name', value: known.suggestedRitwikiName },
        ]}
      />

      <Section
        title="Initiation information"
        empty={NONE}
        rows={[
          { label: 'Member status', value: recordStatus && statusText(recordStatus) },
          {
            label: 'Updated as',
            value: UPDATED_AS[memStatus ?? 0],
            when: memStatus !== UNDETERMINED,
          },
          { label: 'Family code', value: known.memberFamilyCode, copy: true },
          {
            label: 'Contact number',
            value: known.contactNumber,
            onPress: onContact && (() => onContact(member)),
          },
          { label: 'Email address', value: known.email },
          { label: 'Initiation date', value: formatDate(known.memberShipDate) },
        ]}
      />

      <Section
        title="Old Address"
        empty={NONE}
        rows={[
          { label: 'House No./Street', value: known.addressPermanent },
          { label: 'PIN code', value: known.recommendedPinCode },
          { label: 'District', value: known.recommendedDistrict },
          { label: 'State', value: known.recommendedState },
        ]}
      />
      <Section title="Permanent address" empty={NONE} rows={addressRows(known, 'permanent')} />
      <Section title="Present address" empty={NONE} rows={addressRows(known, 'present')} />
      <Section title="Summary" empty={NONE} rows={[{ label: 'Summary', value: known.comments }]} />
    </View>
  );
}

type Addresses = {
  [Field in keyof MemberDetails as Extract<Field, `${'permanent' | 'present'}${string}`>]?:
    MemberDetails[Field] | null;
};

/** One of the member's addresses, line by line. */
export const addressRows = (member: Addresses, kind: 'permanent' | 'present'): CardRow[] => [
  { label: 'House No./Street', value: member[`${kind}AddressLine1`] },
  { label: 'Landmark', value: member[`${kind}Landmark`] ?? member[`${kind}AddressLine2`] },
  { label: 'PIN code', value: member[`${kind}Pin`] },
  { label: 'Post office', value: member[`${kind}PO`] },
  { label: 'District', value: member[`${kind}District`] },
  { label: 'State', value: member[`${kind}State`] },
];

const styles = StyleSheet.create({
  record: { gap: 16 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
