import { StyleSheet, View } from 'react-native';

import { Section } from '@/shared-views/cards/record-card';
import { CardRows } from '@/shared-views/cards/card-rows';
import { addressRows } from '@/shared-views/members/member-details';
import { ACTIVE, isRejected } from '@/shared-views/members/record-status';
import type { MemberDetails } from '@/shared-views/members/records';
import { useStatusText } from '@/shared-views/members/use-status-text';

import { isSentBack } from './records';

/** What was filed of a member, or his record as it is now. */
type ShownRecord = {
  [Field in keyof MemberDetails]?: MemberDetails[Field] | string | null;
};

/** The present state of a record that was corrected or reviewed. */
export function UpdateHistoryDetails({ record }: { record: ShownRecord }) {
  const statusText = useStatusText();
  const { recordStatus } = record;
  return (
    <View style={styles.record}>
      <CardRows
        rows={[
          {
            label: 'Current Status',
            value: statusText(recordStatus),
            critical: isSentBack(recordStatus),
          },
        ]}
      />
      {isRejected(recordStatus) && (
        <Section title="Rejected Reason" rows={[{ value: record.rejectedReasonByDA || '---' }]} />
      )}
      <Section
        title="Personal details"
        rows={[
          { label: 'Name', value: record.fullName, title: true },
          { label: "Guardian's name", value: record.guardianName },
          { label: "Ritwik's name", value: record.ritwikName },
        ]}
      />
      <Section
        title="Initiation information"
        empty="---"
        rows={[
          {
            label: 'Updated as',
            value: Number(record.memStatus) === ACTIVE ? 'Active' : 'Inactive',
          },
          { label: 'Family code', value: record.memberFamilyCode },
          { label: 'Contact number', value: record.contactNumber },
          { label: 'Email address', value: record.email },
        ]}
      />
      <Section title="Permanent address" empty="---" rows={addressRows(record, 'permanent')} />
      <Section title="Present address" empty="---" rows={addressRows(record, 'present')} />
      <Section title="Summary" empty="---" rows={[{ label: 'Summary', value: record.comments }]} />
    </View>
  );
}

const styles = StyleSheet.create({ record: { gap: 16 } });
