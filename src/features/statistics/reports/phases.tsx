import { URLS } from '@/api/urls';
import { uiArea } from '@/shared-views/areas/records';
import { RecordCard } from '@/shared-views/cards/record-card';

import { areaTitle } from '../paper';
import { Phase2WishlistModalComponent } from './phase-two-wishlists';
import type { PhilWorker } from '../queries';
import type { Page, Report } from '../records';
import { AreaCard, figures } from '../cards';

const assigned = {
  total: 'Total',
  unassigned: 'Unassigned',
  assigned: 'Assigned',
  serialNoFound: 'Serial No. Found',
};

const updated = {
  ...assigned,
  totalRemaining: 'Total Remaining',
  kxUpdated: 'Total KX Updated',
  assignedKXupdated: 'Assigned KX Updated',
  todayKXUpdated: 'Today Assigned KX Updated',
  kxnfAdded: 'Total KXNF Added',
  todayKXNFAdded: 'Today KXNF Added',
  kxMergeReq: 'FC Merge Req',
};

const merged = { ...updated, kxMerged: 'FC Merge Approved' };

/** How the work on the phil records of an area stands. */
type PhaseAreaRow = { [Field in keyof typeof merged]?: number | string | null } & {
  countryName?: string;
  stateName?: string;
  districtName?: string;
};

const assignedColumns = { ...assigned, serialNoFound: 'Sl No. Found' };

const updatedColumns = { ...updated, ...assignedColumns, todayKXUpdated: 'Today Kx Updated' };

const byArea = (columns: object) => ({
  state: { districtName: 'District', ...columns },
  country: { stateName: 'State', ...columns },
});

type CardProps = { row: PhaseAreaRow; labels: object; onDown?: Page['goDown'] };

function PhaseCard({ row, labels, onDown }: CardProps) {
  const { countryName, stateName: state, districtName: district } = row;
  return (
    <AreaCard
      title={district || state || countryName || 'INDIA'}
      onPress={onDown && (() => onDown({ state, district }))}
      rows={figures(row, labels)}
    />
  );
}

/** All phases show some of the same figures, the second one also the workers of a district. */
const phase = (labels: object, columns: object): Report<PhaseAreaRow> => ({
  url: URLS.phase1ReportUrl,
  query: ({ at }) => (at.allCountries ? { cumulated: true } : { uiState: at.state }),
  card: (row, { goDown }) => (
    <PhaseCard row={row} labels={labels} onDown={row.districtName ? undefined : goDown} />
  ),
  lines: Object.keys(labels).length,
  endsAtState: true,
  filter: {},
  paper: { columns: byArea(columns), title: areaTitle },
});

export const phaseOne = phase(assigned, assignedColumns);
export const phaseThree = phase(updated, updatedColumns);

const workerFigures = {
  total_assign_data: 'Total Assigned',
  assigned_pending: 'Total Remaining',
  tot_wishlist: 'Wishlist Folder Created',
  tot_added_to_wl_from_pending: 'Added to Wishlist',
  not_added_to_wl_from_pending: 'Not Added to Wishlist',
  assigned_kx_updated: 'KX Updated',
  assigned_kxnf_added: 'KXNF Submitted',
  assigned_srno_fnd_kx_not_updated: 'SL Found not Updated',
  assigned_not_initiated: 'Not Initiated',
  assigned_merg_req: 'FC Merge Requested',
  assigned_merg_approved: 'FC Merge Approved',
};

/** How far one worker is with the phil records assigned to him. */
type PhaseUserRow = PhilWorker & {
  [Field in keyof typeof workerFigures]?: number | string | null;
} & { user_email_id?: string | null };

const isWorker = (row: PhaseAreaRow | PhaseUserRow): row is PhaseUserRow => 'user_id' in row;

export const phaseTwo: Report<PhaseAreaRow | PhaseUserRow> = {
  ...phase(merged, updatedColumns),
  url: ({ at }) => (at.district ? URLS.phase2ReportUrl : URLS.phase1ReportUrl),
  query: ({ at }) => (at.allCountries ? { cumulated: true } : uiArea(at)),
  rowsOf: (rows, { at: { state, district } }) =>
    district ? rows.map((row) => ({ ...row, uiState: state })) : rows,
  card(row, { goDown, open }) {
    if (isWorker(row)) {
      const bar = { title: row.user_email_id || '--', onPress: () => open(row) };
      return <RecordCard bar={bar} rows={figures(row, workerFigures)} />;
    }
    return <PhaseCard row={row} labels={merged} onDown={goDown} />;
  },
  Sheet: Phase2WishlistModalComponent,
  endsAtState: false,
  paper: {
    columns: {
      ...byArea(updatedColumns),
      district: {
        user_email_id: 'User Email',
        total_assign_data: 'Total Assigned',
        assigned_pending: 'Total Remaining',
        tot_wishlist: 'Wishlists Created',
        tot_added_to_wl_from_pending: 'Added to Wishlist',
        not_added_to_wl_from_pending: 'Not added to wishlist',
        assigned_kx_updated: 'KX Updated',
        assigned_kxnf_added: 'KXNF Submitted',
        assigned_srno_fnd_kx_not_updated: 'SL found not Updated',
        assigned_not_initiated: 'Not Initiated',
        assigned_merg_req: 'Merge Req.',
      },
    },
    title: areaTitle,
  },
};
