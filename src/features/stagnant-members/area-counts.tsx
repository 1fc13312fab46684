import { usePagedList } from '@/api/use-paged-list';
import { formatNumber } from '@/common/numbers';
import type { AreaScope } from '@/session/permissions';
import { areaRows } from '@/shared-views/areas/area-rows';
import type { Area } from '@/shared-views/areas/records';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PagedList } from '@/ui/paged-list';
import { useLocalFilter } from '@/ui/use-local-filter';

import { fetchCounts } from './queries';
import type { AreaFigures, StagnantCountRow } from './records';

type Props = {
  /** The area on screen, and the areas that the user may see. */
  at: Area;
  grant: AreaScope;
  /** The figures of each area, with their captions. */
  figures: { [Figure in keyof AreaFigures]: string };
  /** Opens the area of a card. */
  onDown: (area: Area) => void;
  searchable?: boolean;
};

/** The areas one level below, each with its figures. */
export function AreaCounts({ at, grant, figures, onDown, searchable }: Props) {
  // Another page may open a state here, also for users whom this page grants no area.
  const seesAny = Boolean(at.state) || grant.hasAllStates || grant.states.length > 0;
  const list = usePagedList({
    name: 'areaCounts',
    applied: seesAny ? { query: at, turn: 0 } : null,
    load: (area, _page, signal) => fetchCounts(area, signal),
    pageSize: Infinity,
  });
  const { box, shown } = useLocalFilter(list.rows, ['state', 'district', 'pin'], {
    placeholder: 'Search display result',
    minQueryLength: 1,
  });
  return (
    <PagedList
      list={list}
      bar={searchable && box}
      shown={shown}
      rowHeight={200}
      keyOf={({ state, district, pin }) => [state, district, pin].join('|')}
      renderItem={({ item }) => <RenderCountItem row={item} figures={figures} onDown={onDown} />}
    />
  );
}

type CardProps = Pick<Props, 'figures' | 'onDown'> & { row: StagnantCountRow };

function RenderCountItem({ row, figures, onDown }: CardProps) {
  const { state, district, pin } = row;
  const goDown = () => onDown({ state, district, pin });
  const counts = Object.entries(figures) as [keyof AreaFigures, string][];
  return (
    <RecordCard
      onPress={goDown}
      empty="--"
      rows={[
        ...areaRows(row, goDown),
        ...counts.map(([figure, label]) => ({
          label,
          value: formatNumber(row[figure]),
          empty: '',
          onPress: pin && figure === 'total_stagnant_data' ? goDown : undefined,
        })),
      ]}
    />
  );
}
