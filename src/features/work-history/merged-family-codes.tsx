import { RecordCard, Section } from '@/shared-views/cards/record-card';
import { mergeStatus } from '@/shared-views/members/merge-status';
import { PagedList } from '@/ui/paged-list';

import { HistoryFilterPanel, PlaceFields, StatusField } from './filter-panel';
import type { HistoryProps } from './history-props';
import { useMerges } from './queries';
import type { MergeHistoryRecord } from './records';

/** The family codes that the worker has asked to merge. */
export function MergedFCs({ tab, filter }: HistoryProps) {
  const list = useMerges(filter.applied);
  return (
    <>
      <PagedList
        list={list}
        refreshable={false}
        keyOf={(_, index) => String(index)}
        renderItem={({ item }) => <MergeCard merge={item} />}
      />
      <HistoryFilterPanel {...filter.panel}>
        <PlaceFields tab={tab} filter={filter} />
        <StatusField tab={tab} filter={filter} />
      </HistoryFilterPanel>
    </>
  );
}

const MergeCard = ({ merge: { serialNo, fcDetails } }: { merge: MergeHistoryRecord }) => (
  <RecordCard empty="--" rows={[{ label: 'SL. NO', value: serialNo || null, copy: true }]}>
    {fcDetails?.map(({ fCode, memberName, status, rejectedReason }, index) => {
      const { decision, isRejected } = mergeStatus(status);
      return (
        <Section
          key={index}
          empty="--"
          rows={[
            { label: 'Family code', value: fCode },
            { label: 'Philanthropy name', value: memberName },
            { label: 'Status', value: decision, critical: isRejected },
            { label: 'Rejected reason', value: rejectedReason, when: Boolean(isRejected) },
          ]}
        />
      );
    })}
  </RecordCard>
);
