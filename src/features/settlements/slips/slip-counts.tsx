import type { Applied } from '@/api/use-applied';
import { formatNumber } from '@/common/numbers';
import { areaRows } from '@/shared-views/areas/area-rows';
import type { Area } from '@/shared-views/areas/records';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PagedList } from '@/ui/paged-list';

import { areaBelow } from '../area-below';
import { useSlipCounts } from './queries';
import type { SettlementCountRow, SlipFilter } from './records';

type Props = {
  applied: Applied<SlipFilter>;
  /** Opens the counts one level below. */
  onDown: (area: Area) => void;
  /** Opens the transactions of an area. */
  onList: (area: Area) => void;
};

/** The areas one level below, each with its number of unsettled payments. */
export function SlipCounts({ applied, onDown, onList }: Props) {
  const list = useSlipCounts(applied);
  return (
    <PagedList
      list={list}
      rowHeight={130}
      keyOf={(_, index) => String(index)}
      empty="No items"
      renderItem={({ item }) => (
        <SettlementCountCard row={item} at={applied.query.area} onDown={onDown} onList={onList} />
      )}
    />
  );
}

type CardProps = Omit<Props, 'applied'> & { row: SettlementCountRow; at: Area };

function SettlementCountCard({ row, at, onDown, onList }: CardProps) {
  const { state, district, pincode, unsettled } = row;
  const names = { state, district, pin: pincode ? String(pincode) : undefined };
  const area = areaBelow(at, names);
  const goDown = area && (() => onDown(area));
  const openList = at.state && area ? () => onList(area) : undefined;
  return (
    <RecordCard
      empty="---"
      rows={[
        ...areaRows(names, goDown),
        {
          label: 'Unsettled Count',
          value: formatNumber(unsettled),
          figure: true,
          onPress: openList,
        },
      ]}
    />
  );
}
