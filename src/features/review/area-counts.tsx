import { usePagedList } from '@/api/use-paged-list';
import { formatNumber } from '@/common/numbers';
import { areaRows } from '@/shared-views/areas/area-rows';
import type { Area } from '@/shared-views/areas/records';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PagedList } from '@/ui/paged-list';

import { fetchCounts } from './queries';
import type { ReviewCountRow, ReviewTab } from './records';

type Props = {
  tab: ReviewTab;
  /** A state or, without one, the country; null for a reviewer who may see no area. */
  at: Pick<Area, 'state'> | null;
  /** Part of the query key: stale counts are refetched whenever the reviewer comes back to them. */
  turn: number;
  onDown: (area: Area) => void;
};

/** How much waits for review in each state, or in each district of one state. */
export function AreaCounts({ tab, at, turn, onDown }: Props) {
  const list = usePagedList({
    name: 'reviewCounts',
    applied: at && { query: { tab, ...at }, turn },
    load: ({ tab, state }, _page, signal) => fetchCounts(tab, state, signal),
    pageSize: Infinity,
  });
  return (
    <PagedList
      list={list}
      rowHeight={120}
      keyOf={({ stateName, districtName = '' }) => `${stateName}-${districtName}`}
      renderItem={({ item }) => (
        <CountItem row={item} leadsByCount={tab === 'Update Data'} onDown={onDown} />
      )}
    />
  );
}

type ItemProps = {
  row: ReviewCountRow;
  /** A district's list opens from its count, not from its name. A count of 0 opens nothing. */
  leadsByCount: boolean;
  onDown: Props['onDown'];
};

function CountItem({ row, leadsByCount, onDown }: ItemProps) {
  const { stateName: state, districtName: district, pending } = row;
  const goDown = () => onDown({ state, district });
  const byCount = district && leadsByCount;
  return (
    <RecordCard
      rows={[
        ...areaRows({ state, district }, byCount ? undefined : goDown),
        {
          label: 'Pending',
          value: formatNumber(pending),
          onPress: byCount && pending ? goDown : undefined,
        },
      ]}
    />
  );
}
