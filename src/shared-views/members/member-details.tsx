import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { formatDate } from '@/common/dates';
import { useThemeColors } from '@/common/theme';
import { PrimaryText } from '@/ui/text';

import { CardRows, SerialChip, type CardRow } from '../record-card';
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
const UPDATED_AS: Record<number, string> = { 2: 'Active', 3: 'In-Active' };

/** The full record of one member, section by section. */
export function DevoteeDtails({ member, showUpdatedBy, onContact }: Props) {
  const statusText = useStatusText();
  const { memStatus, recordStatus } = member;
  const merged = member.memKeysMergeRecords ?? [];
  return (
    <View style={styles.record}>
      {showUpdatedBy && <CardRows rows={known([['Updated By', member.updatedByFWName]])} />}

      {merged.length > 0 && (
        <Section title={member.isPrimary ? 'Merged SL. No.s' : 'Primary SL. No.'}>
          <View style={styles.chips}>
            {merged.map((serial) => (
              <SerialChip key={serial} serial={serial} />
            ))}
          </View>
        </Section>
      )}

      <Section title="Personal details">
        <CardRows
          rows={[
            { label: 'Name', value: member.fullName },
            { label: 'Suggested name', value: member.suggestedMemberName, empty: NONE },
            { label: "Guardian's name", value: member.guardianName },
            {
              label: 'Suggested guardian name',
              value: member.suggestedGuardianName,
              empty: NONE,
            },
            { label: "Ritwik's name", value: member.ritwikName },
            { label: 'Suggested ritwik name', value: member.suggestedRitwikiName, empty: NONE },
          ]}
        />
      </Section>

      <Section title="Initiation information">
        <CardRows
          rows={[
            {
              label: 'Member status',
              value: recordStatus ? statusText(recordStatus) : null,
              empty: NONE,
            },
            {
              label: 'Updated as',
              value: UPDATED_AS[memStatus ?? 0],
              empty: NONE,
              when: memStatus !== 1,
            },
            { label: 'Family code', value: member.memberFamilyCode, empty: NONE, copy: true },
            {
              label: 'Contact number',
              value: member.contactNumber,
              empty: NONE,
              onPress: onContact && (() => onContact(member)),
            },
            { label: 'Email address', value: member.email, empty: NONE },
            { label: 'Initiation date', value: formatDate(member.memberShipDate), empty: NONE },
          ]}
        />
      </Section>

      <Section title="Old Address">
        <CardRows
          rows={known([
            ['House No./Street', member.addressPermanent],
            ['PIN code', member.recommendedPinCode],
            ['District', member.recommendedDistrict],
            ['State', member.recommendedState],
          ])}
        />
      </Section>
      <Section title="Permanent address">
        <CardRows rows={addressRows(member, 'permanent')} />
      </Section>
      <Section title="Present address">
        <CardRows rows={addressRows(member, 'present')} />
      </Section>
      <Section title="Summary">
        <CardRows rows={known([['Summary', member.comments]])} />
      </Section>
    </View>
  );
}

/** Lines that say so when the registry knows nothing. */
const known = (lines: [label: string, value: string | undefined][]): CardRow[] =>
  lines.map(([label, value]) => ({ label, value, empty: NONE }));

const addressRows = (member: MemberDetails, kind: 'permanent' | 'present') =>
  known([
    ['House No./Street', member[`${kind}AddressLine1`]],
    ['Landmark', member[`${kind}Landmark`]],
    ['PIN code', member[`${kind}Pin`]],
    ['Post office', member[`${kind}PO`]],
    ['District', member[`${kind}District`]],
    ['State', member[`${kind}State`]],
  ]);

function Section({ title, children }: { title: string; children: ReactNode }) {
  const { borderColor, secondaryView } = useThemeColors();
  return (
    <View style={[styles.section, { borderColor }]}>
      <PrimaryText role="heading" style={[styles.title, { backgroundColor: secondaryView }]}>
        {title}
      </PrimaryText>
      <View style={styles.rows}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  record: { gap: 16 },
  section: { borderWidth: 1, borderRadius: 8, overflow: 'hidden' },
  title: { paddingHorizontal: 12, paddingVertical: 8, fontFamily: 'Manrope-SemiBold' },
  rows: { padding: 12, gap: 12 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
