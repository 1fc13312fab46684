import { StyleSheet, View } from 'react-native';

import { formatDate } from '@/common/dates';
import { openMap } from '@/common/device';
import { isPhoneNumber, normalizePhone } from '@/common/input';
import { PermissionsMapper } from '@/common/permission-names';
import { allCapsToTitleCase } from '@/common/text';
import { showError } from '@/common/toast';
import { getStateCode } from '@/shared-views/areas/states';
import { RecordCard } from '@/shared-views/cards/record-card';
import { useContactReveal } from '@/shared-views/members/use-contact-reveal';
import type { WorkerListItem } from '@/shared-views/people/lists';
import { PagedList } from '@/ui/paged-list';
import { PrimaryText } from '@/ui/text';

import type { VisitedMember } from '../records';
import { fetchVisitContact, type useVisitHistory } from './queries';
import { categoriesOf, companionsOf, newAddressOf, type VisitHistoryRecord } from './records';

type Props = {
  member: VisitedMember;
  list: ReturnType<typeof useVisitHistory>;
  /** The user's rights in the member's area. */
  rights: string[];
  /** Opens the worker's own visit for editing. */
  onEdit: (visit: VisitHistoryRecord) => void;
};

export function VisitHistory({ member, list, rights, onEdit }: Props) {
  const contact = useContactReveal({
    allowed: rights.includes(PermissionsMapper.CAN_ACCESS_VISIT_CONTACT),
    numberOf: async (visit: VisitHistoryRecord, signal) => {
      const known = await fetchVisitContact(member, signal);
      const told = normalizePhone(visit.contact);
      if (!isPhoneNumber(told) || told === normalizePhone(known)) return known;
      // Both: the visitor may know a new one, but has to enter one even if nobody was at home.
      return known ? [told, known] : told;
    },
  });
  return (
    <>
      <PagedList
        list={list}
        rowHeight={360}
        keyOf={({ user_id }, index) => `${user_id} ${index}`}
        renderItem={({ item }) => (
          <VisitCard
            visit={item}
            onContact={contact.reveal && (() => contact.reveal?.(item))}
            onEdit={item === list.own ? () => onEdit(item) : undefined}
          />
        )}
      />
      {contact.dialog}
    </>
  );
}

type CardProps = { visit: VisitHistoryRecord; onContact?: () => void; onEdit?: () => void };

function VisitCard({ visit, onContact, onEdit }: CardProps) {
  const { latitude, longitude } = visit;
  const companions = companionsOf(visit);
  const newAddress = newAddressOf(visit);
  const categories = categoriesOf(visit).map(({ feedbackMsg }) => `${feedbackMsg}.`);

  function showPlace() {
    if (!openMap(latitude, longitude)) showError('No position was recorded');
  }

  return (
    <RecordCard
      empty="--"
      rows={[
        { label: 'Visited On', value: formatDate(visit.visitDate), title: true },
        { label: 'Visited by', value: visit.visitedBy },
        { label: 'Categories', value: categories.join('\n') },
        { label: 'New address', value: newAddress, when: newAddress !== '' },
        { label: 'Comments', value: visit.comments, empty: '---' },
        {
          label: 'Accompanied by',
          value: companions.length > 0 && <Companions workers={companions} />,
        },
        { label: 'Contact number', value: visit.contact, empty: '---', onPress: onContact },
        { label: 'Family code', value: visit.familyCode, empty: '---' },
        { label: 'Location', value: 'View on map', onPress: showPlace },
      ]}
      actions={[{ title: 'Edit', onPress: () => onEdit?.(), when: onEdit !== undefined }]}
    />
  );
}

/** Each worker with the place he comes from. */
const Companions = ({ workers }: { workers: WorkerListItem[] }) => (
  <View style={styles.companions}>
    {workers.map(({ ritwikCode, fullName, workerType, state, district }) => {
      const place = `(${allCapsToTitleCase(district) || '---'}, ${getStateCode(state) || '---'})`;
      return (
        <PrimaryText key={ritwikCode} style={styles.companion}>
          {fullName + (workerType ? ` (${workerType})` : '')}
          {(district || state) && <PrimaryText style={styles.place}>{`\n${place}`}</PrimaryText>}
        </PrimaryText>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  companions: { flexShrink: 1, gap: 8 },
  companion: { textAlign: 'right' },
  place: { fontStyle: 'italic', fontSize: 14 },
});
