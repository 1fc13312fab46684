import { useQuery } from '@tanstack/react-query';
import { useId, useState } from 'react';
import { StyleSheet } from 'react-native';

import { failureText } from '@/api/failures';
import { EmptyText } from '@/ui/empty-text';
import { Expandable } from '@/ui/expandable';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { useModalState } from '@/ui/layers/use-modal-state';
import { TouchOnly } from '@/ui/pressable';
import { Retry } from '@/ui/retry';
import { SkeletonLoader } from '@/ui/skeleton';

import { fetchTrail } from './queries';
import { cycleSections } from './record-lines';
import { RecordSections } from './record-sections';
import type { MemberUnderReview } from './records';

/** Shows a record's earlier updates and their reviews: call `show`, and draw `sheet`. */
export function useHistory() {
  const { applied: asked, open, show, close } = useModalState<MemberUnderReview>();
  const sheet = asked && (
    <Sheet
      open={open}
      onClose={close}
      title={`Update history - ${asked.query.memberKey}`}
      height="90%"
    >
      <SheetScroll>
        <Cycles key={asked.turn} record={asked.query} />
      </SheetScroll>
    </Sheet>
  );
  return { show, sheet };
}

function Cycles({ record }: { record: MemberUnderReview }) {
  const [opened, setOpened] = useState<number | null>(null);
  const trail = useQuery({
    queryKey: ['update history', useId()],
    queryFn: ({ signal }) => fetchTrail(record, signal),
  });
  if (trail.isFetching) return <SkeletonLoader type="wishlist" cards={4} />;
  if (trail.error) return <Retry failure={failureText(trail.error)} onPress={trail.refetch} />;
  if (!trail.data?.length) return <EmptyText />;
  return trail.data.map((cycle, index) => (
    <Expandable
      key={index}
      title={`Update History for cycle ${index + 1}`}
      open={index === opened}
      onToggle={() => setOpened(index === opened ? null : index)}
    >
      <TouchOnly onPress={() => setOpened(null)} style={styles.cycle}>
        <RecordSections sections={cycleSections(cycle, record)} />
      </TouchOnly>
    </Expandable>
  ));
}

const styles = StyleSheet.create({
  cycle: { padding: 12, gap: 12 },
});
