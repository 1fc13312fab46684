import type { Applied } from '@/api/use-applied';
import { formatNumber } from '@/common/numbers';
import { areaRows } from '@/shared-views/areas/area-rows';
import type { Area } from '@/shared-views/areas/records';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PagedList } from '@/ui/paged-list';

import { areaBelow } from '../area-below';
import { useMandirCounts } from './queries';
import type { MandirFilter } from './records';

type Props = { applied: Applied<MandirFilter>; onDown: (area: Area) => void };

/** The areas one level below, each with the number of mandirs that have money to settle. */
export function MandirCounts({ applied, onDown }: Props) {
  const list = useMandirCounts(applied);
  return (
    <PagedList
      list={list}
      rowHeight={130}
      keyOf={(_, index) => String(index)}
      renderItem={({ item: { state_name, district_name, total_mandirs } }) => {
        const names = { state: state_name, district: district_name };
        const area = areaBelow(applied.query, names);
        const goDown = area && (() => onDown(area));
        return (
          <RecordCard
            empty="---"
            rows={[
              ...areaRows(names, goDown),
              { label: 'Total mandirs', value: formatNumber(total_mandirs), figure: true },
            ]}
          />
        );
      }}
    />
  );
}
