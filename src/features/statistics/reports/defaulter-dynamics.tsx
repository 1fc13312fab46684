import { URLS } from '@/api/urls';
import { compactObject } from '@/common/form';
import { formatNumber } from '@/common/numbers';
import { uiArea } from '@/shared-views/areas/records';
import { formatsFor } from '@/shared-views/exports/use-export';

import { AreaCard, figures } from '../cards';
import { behind } from '../detail-screens';
import { areaTitle, byArea, levelOf } from '../paper';
import type { Page, Report } from '../records';

/** How the defaulters of an area changed between two days. */
type DefaulterDynamicsRow = {
  country?: string;
  state?: string;
  district?: string;
  pincode?: string | number;
  /** Only in the rows of a PIN code: each is about one day. */
  reportDate?: string;
  openingDefaultersCount?: number;
  newlyAdded?: number;
  cleared?: number;
  netChange?: number | null;
  totalDefaulters?: number;
  clearedByFlag?: number;
  clearedByStatus?: number;
};

const columns = {
  openingDefaultersCount: 'Opening Defaulters Count',
  newlyAdded: 'Newly Added',
  cleared: 'Cleared',
  netChange: 'Net Change',
  totalDefaulters: 'Total Defaulters',
  clearedByFlag: 'Phil Cleared',
  clearedByStatus: 'Inactive/Reset Cleared',
};

const FILE_NAME = 'DEFAULTER DYNAMIC REPORT';

/** The figures that open a list of members. */
const lists = {
  newlyAdded: 'NEW ADDED',
  cleared: 'CLEARED',
  clearedByFlag: 'PHIL CLEARED',
  clearedByStatus: 'INACTIVE/RESET CLEARED',
} as const;

const openMembers = (row: DefaulterDynamicsRow, page: Page) => (field: string) => {
  if (!(field in lists) || !page.at.district) return undefined;
  const list = field as keyof typeof lists;
  if (!row[list]) return undefined;
  const { state, district, pincode } = row;
  const { start, end } = page.query as Partial<Record<string, string>>;
  const area = { uiState: state, uiDistrict: district, pincode };
  const isPrint = formatsFor(page.rightsIn(page.at)).length > 0;
  return behind('dynamicReportDetails', {
    parameters: { ...compactObject({ ...area, start, end }), type: lists[list], isPrint },
  });
};

const signed = (change?: number | null) =>
  Number(change) > 0 ? `+${formatNumber(change)}` : String(change || 0);

export const defaulterDynamics: Report<DefaulterDynamicsRow> = {
  url: URLS.defaulterDynamicsReport,
  query({ at, way, filter: { since: start, until: end } }) {
    if (at.allCountries) return { cumulative: true };
    const { state, district, pin } = at;
    const query = { ...uiArea(at), mode: pin && 2, start, end };
    switch (way) {
      case 'opened':
        return { ...query, cumulative: state && !district ? false : undefined };
      case 'down':
        return { ...query, cumulative: false };
      case 'applied':
        return { ...query, cumulative: state ? undefined : false };
      default:
        return query;
    }
  },
  card(row, page) {
    const { country, state, district, pincode, reportDate } = row;
    const pin = pincode ? String(pincode) : undefined;
    const { since, until } = page.applied;
    return (
      <AreaCard
        title={reportDate || pin || district || state || country || 'INDIA'}
        onPress={reportDate ? undefined : () => page.goDown({ state, district, pin })}
        rows={figures(
          row,
          {
            openingDefaultersCount: `Defaulters on (${since ?? ''})`,
            newlyAdded: 'Newly Added',
            cleared: 'Cleared',
            netChange: 'Net Change',
            totalDefaulters: `Defaulters on (${until ?? ''})`,
            clearedByFlag: 'Phil Cleared',
            clearedByStatus: 'Inactive/Reset Cleared',
          },
          {
            nothing: '0',
            texts: {
              openingDefaultersCount: !row.openingDefaultersCount && '--',
              netChange: signed(row.netChange),
            },
            open: openMembers(row, page),
          },
        )}
      />
    );
  },
  lines: 7,
  filter: {
    withoutArea: true,
    fields: () => ['dynamicsDays'],
    holds: ({ since, until }) => Boolean(since || until),
  },
  paper: {
    columns: {
      pin: { reportDate: 'Report Date', ...columns },
      district: { pincode: 'Pincode', ...columns },
      ...byArea(columns),
      world: { country: 'Country', ...columns },
    },
    title(tab, at, { start, end }) {
      const days = `(${start ?? ''} - ${end ?? ''})`;
      const area = areaTitle(tab, at);
      switch (levelOf(at)) {
        case 'pin':
          return `${area.slice(0, -1)}, ${at.pin}) | ${days}`;
        case 'district':
          return `${area} | ${days}`;
        case 'state':
          return `${area.slice(0, -1)}| ${days} )`;
        case 'country':
          return `${area.slice(0, -1)}| | ${days} )`;
        case 'world':
          return FILE_NAME;
      }
    },
    fileName: FILE_NAME,
  },
};
