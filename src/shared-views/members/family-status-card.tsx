import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { Icon } from '@/ui/icons/icon';
import { PrimaryText } from '@/ui/text';

import { RecordCard } from '../record-card';
import type { FamilyUpdateStatus } from './records';

type Props = {
  person: FamilyUpdateStatus;
  /** Opens the member's full record; without it the card has no button. */
  onMore?: (person: FamilyUpdateStatus) => void;
  /** The full record is on its way. */
  loading?: boolean;
};

const yesNo = (value: boolean | undefined) => (value === true ? 'Yes' : 'No');

/** A person of a family, with the state of the record's update and of the proofs of identity. */
export function FCdetailsRender({ person, onMore, loading }: Props) {
  const more = { title: 'More details', onPress: () => onMore?.(person), busy: loading };
  return (
    <RecordCard
      rows={[
        { label: 'Member Name', value: person.memberName, empty: '--' },
        { label: 'Phil. Name', value: person.philName, empty: '--' },
        { label: 'SL.NO ', value: person.mk, empty: ' -- ', copy: true },
        { label: 'Status', value: <UpdateStatus status={person.rs ?? '---'} by={person.ub} /> },
        { label: 'District', value: person.dn, empty: '--' },
        { label: 'State ', value: person.st, empty: '--' },
        { label: 'Istavrity date', value: person.lastIvDate, empty: '---' },
        { label: 'Doc submitted', value: yesNo(person.docSubmitted) },
        { label: 'Image uploaded', value: yesNo(person.docUploaded) },
      ]}
      actions={onMore && person.mk ? [more] : []}
    />
  );
}

const done = ['DA Approved', 'FW Completed', 'SU Approved', 'Merged'];
const open = ['FW Pending', 'DA Rejected', 'SU Rejected'];

/** The status as the service words it, and what it means at a glance. */
function UpdateStatus({ status, by }: { status: string; by?: string }) {
  const { titleText, modalButton } = useThemeColors();
  const text = status === 'KXNF Added' && by ? `${status}\n(by ${by})` : status;
  return (
    <View style={styles.status}>
      <PrimaryText style={styles.text}>{text}</PrimaryText>
      {done.includes(status) && <Mark icon="check" type="MaterialIcons" color={titleText} />}
      {open.includes(status) && (
        <Mark icon="exclamation-thick" type="MaterialCommunityIcons" color={modalButton} />
      )}
    </View>
  );
}

type MarkProps = {
  icon: string;
  type: 'MaterialIcons' | 'MaterialCommunityIcons';
  color: string;
};

function Mark({ icon, type, color }: MarkProps) {
  const { primaryBackground } = useThemeColors();
  return (
    <View style={[styles.mark, { backgroundColor: color }]}>
      <Icon name={icon} type={type} size={12} color={primaryBackground} />
    </View>
  );
}

const styles = StyleSheet.create({
  // The text comes first, so that it shares the label's baseline.
  status: { flexShrink: 1, flexDirection: 'row-reverse', alignItems: 'center', gap: 8 },
  text: { flexShrink: 1, textAlign: 'right' },
  mark: {
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
