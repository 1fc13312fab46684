import { MergeCard } from '@/shared-views/members/merge-card';
import { PagedList } from '@/ui/paged-list';

import { HistoryFilterPanel, PlaceFields, StatusField } from './filter-panel';
import type { HistoryProps } from './history-props';
import { useMerges } from './queries';

const labels = { serial: 'SL. NO', familyCode: 'Family code', name: 'Philanthropy name' };

/** The family codes that the worker has asked to merge. */
export function MergedFCs({ tab, filter }: HistoryProps) {
  const list = useMerges(filter.applied);
  return (
    <>
      <PagedList
        list={list}
        refreshable={false}
        keyOf={(_, index) => String(index)}
        renderItem={({ item }) => <MergeCard reasons merge={item} labels={labels} />}
      />
      <HistoryFilterPanel {...filter.panel}>
        <PlaceFields tab={tab} filter={filter} />
        <StatusField tab={tab} filter={filter} />
      </HistoryFilterPanel>
    </>
  );
}
