import { URLS } from '@/api/urls';
import { compactObject } from '@/common/form';
import { PermissionsMapper } from '@/common/permission-names';
import { uiArea } from '@/shared-views/areas/records';

import { AreaCard, figures } from '../cards';
import { behind } from '../detail-screens';
import { areaTitle } from '../paper';
import type { Asked, Page, Report } from '../records';

type Count = number | string | null;

export const reviewFigures = {
  da_approved: 'DA Approved',
  da_rejected: 'DA Rejected',
  da_pending: 'DA Pending',
  su_approved: 'SU Approved',
  su_rejected: 'SU Rejected',
  su_pending: 'SU Pending',
};

export const memberFigures = {
  total_active_count: 'Active',
  total_inactive_count: 'Inactive',
  total_stagnant_data: 'Stagnant',
};

/** The counts of a state, a district or a PIN code; without a place, of the whole country. */
export type AreaCounts = {
  [Field in keyof (typeof reviewFigures & typeof memberFigures)]?: Count;
} & {
  state?: string;
  district?: string;
  pincode?: string | number | null;
  total_devotees?: Count;
  total_defaulter_count?: Count;
  active_percentage?: string;
};

type PinCounts = AreaCounts & { state_name?: string; district_name?: string };

/** The percentage of an area's members who are active and aren't defaulters. */
export function calculatePercentage(total?: Count, active?: Count, defaulters?: Count) {
  const members = Number(total);
  if (!(members > 0)) return 0;
  const share = ((Number(active ?? 0) - Number(defaulters ?? 0)) * 10_000) / members;
  return (Math.sign(share) * Math.round(Math.abs(share))) / 100 || 0;
}

/** "Rejections Report" uses this too: it shows the same figures down to the districts. */
export const areaCounts = {
  url: URLS.getAllReportsUptoDistrictsURL,
  query: ({ at }: Asked) => (at.allCountries ? { cumulated: true } : uiArea(at)),
};

/** The figures that open a list of members, each with the right that this takes. */
const lists = {
  total_active_count: { status: 'active', right: PermissionsMapper.CAN_SEE_ACTIVE_DATUM },
  total_inactive_count: { status: 'inactive', right: PermissionsMapper.CAN_SEE_INACTIVE_DATUM },
  total_stagnant_data: { status: 'stagnant', right: undefined },
} as const;

const openMembers =
  (row: AreaCounts, { at, rightsIn }: Page) =>
  (field: keyof AreaCounts) => {
    const { state, district } = row;
    const pincode = row.pincode ? String(row.pincode) : undefined;
    const list = field in lists && lists[field as keyof typeof lists];
    if (!list) return undefined;
    const permissions = rightsIn({ state, district });
    const isOpen = list.right
      ? !at.allCountries && permissions.includes(list.right)
      : Boolean(district || pincode);
    const area = { uiState: state, uiDistrict: district, pincode };
    return isOpen
      ? behind('Details', { data: { ...compactObject(area), status: list.status }, permissions })
      : undefined;
  };

const paperFigures = {
  ...memberFigures,
  da_approved: 'DA Approved',
  da_rejected: 'DA Rejected',
  su_approved: 'SU Approved',
  su_rejected: 'SU Rejected',
  su_pending: 'SU Pending',
  total_defaulter_count: 'Total defaulters',
  active_percentage: 'Active percentage(%)',
};

export const allReports: Report<AreaCounts> = {
  url: ({ at }) => (at.district ? URLS.getAllreportsPincodewiseURL : areaCounts.url),
  query: (asked) =>
    asked.at.district
      ? { ...uiArea(asked.at), pincode: asked.filter.area?.pin }
      : areaCounts.query(asked),
  rowsOf(answer: PinCounts[] | PinCounts[][], { at }) {
    // The PIN codes are in the first of several lists, with other field names for their places.
    const rows: AreaCounts[] = at.district
      ? [answer[0] ?? []].flat().map(({ state_name: state, district_name: district, ...row }) => ({
          ...row,
          state,
          district,
        }))
      : answer.flat();
    return rows.map((row) => {
      const { total_devotees: total, total_active_count: active } = row;
      const share = calculatePercentage(total, active, row.total_defaulter_count);
      return { ...row, active_percentage: `${share}%` };
    });
  },
  card(row, page) {
    const { state, district, pincode } = row;
    const percentage = row.total_devotees ? row.active_percentage : undefined;
    return (
      <AreaCard
        title={pincode || district || state || 'INDIA'}
        onPress={pincode ? undefined : () => page.goDown({ state, district })}
        rows={figures(
          { ...row, active_percentage: percentage },
          {
            ...memberFigures,
            total_defaulter_count: 'Total defaulters',
            active_percentage: 'Active percentage',
            ...reviewFigures,
          },
          { open: openMembers(row, page) },
        )}
      />
    );
  },
  lines: 11,
  refreshed: 'ALL_REPORT_REFRESH_DATE',
  filter: { pin: 'picked', hasShortTexts: (everywhere) => everywhere },
  paper: {
    columns: {
      district: { pincode: 'Pincode', ...paperFigures },
      state: { ...paperFigures, district: 'District' },
      country: { ...paperFigures, state: 'State' },
    },
    title: areaTitle,
  },
};
