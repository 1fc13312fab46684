import { rowsOf } from '@/api/answers';
import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import { usePagedList } from '@/api/use-paged-list';
import { formatNumber } from '@/common/numbers';
import type { AreaScope } from '@/session/permissions';
import { areaRows } from '@/shared-views/areas/area-rows';
import { uiArea, type Area } from '@/shared-views/areas/records';
import { RecordCard } from '@/shared-views/cards/record-card';
import { PagedList } from '@/ui/paged-list';
import { useLocalFilter } from '@/ui/use-local-filter';

type Counts = {
  total_active_count?: number | null;
  total_inactive_count?: number | null;
  total_stagnant_data?: number | null;
  total_defaulter_count?: number | null;
  total_wishlists_count?: number | null;
  fw_completed?: number | null;
};

/** The figures of one state, of one district, or of one PIN code. */
export type StagnantCountRow = Area & Counts;

type PinCounts = Counts & { state_name: string; district_name: string; pincode: string };

async function fetchCounts(area: Area, signal: AbortSignal): Promise<StagnantCountRow[]> {
  const query = uiArea(area);
  if (!area.district) {
    const url = URLS.printAndMonitorCountURL;
    return getRows<StagnantCountRow>(url, { query, signal });
  }
  const url = URLS.PrintMonitorPincodeCountURL;
  const [first] = await getRows(url, { query, signal });
  return rowsOf<PinCounts>(first).map(
    ({ state_name: state, district_name: district, pincode: pin, ...counts }) => ({
      ...counts,
      state,
      district,
      pin,
    }),
  );
}

type Props = {
  /** Where the user stands, and where he may see anything. */
  at: Area;
  grant: AreaScope;
  /** The figures of each area, with their captions. */
  figures: { [Figure in keyof Counts]: string };
  /** The figure that leads to the members of a PIN code. */
  onDown: (area: Area) => void;
  searchable?: boolean;
};

/** The areas one level below, each with its figures. */
export function AreaCounts({ at, grant, figures, onDown, searchable }: Props) {
  const seesAny = grant.hasAllStates || grant.states.length > 0;
  const list = usePagedList({
    name: 'areaCounts',
    applied: seesAny ? { query: at, turn: 0 } : null,
    load: (area, _page, signal) => fetchCounts(area, signal),
    pageSize: Infinity,
  });
  const { box, shown } = useLocalFilter(list.rows, ['state', 'district', 'pin'], {
    placeholder: 'Search display result',
    shortest: 1,
  });
  return (
    <PagedList
      list={list}
      bar={searchable && box}
      shown={shown}
      rowHeight={200}
      place={JSON.stringify(at)}
      keyOf={({ state, district, pin }) => [state, district, pin].join('|')}
      renderItem={({ item }) => <RenderCountItem row={item} figures={figures} onDown={onDown} />}
    />
  );
}

type CardProps = Pick<Props, 'figures' | 'onDown'> & { row: StagnantCountRow };

function RenderCountItem({ row, figures, onDown }: CardProps) {
  const { state, district, pin } = row;
  const goDown = () => onDown({ state, district, pin });
  const counts = Object.entries(figures) as [keyof Counts, string][];
  return (
    <RecordCard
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
