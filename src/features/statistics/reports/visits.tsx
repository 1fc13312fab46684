import { URLS } from '@/api/urls';
import { compactObject } from '@/common/form';
import { PermissionsMapper } from '@/common/permission-names';

import { AreaCard, figures, UserCard } from '../cards';
import { behind } from '../detail-screens';
import { byArea, districtTitle } from '../paper';
import type { Report } from '../records';
import { groupReportByUser, isUserEntries, type UserEntries } from '../user-entries';
import { viewQuery } from './views';

/** The visits to an area's members, or those of one visitor in a PIN code. */
type VisitReportRow = {
  state?: string;
  district?: string;
  pin?: string | number;
  visitorId?: string | number;
  visitorName?: string | null;
  visitorEmailId?: string | null;
  visitorContactNo?: string | null;
  totalVisited?: number;
  totalPinVisited?: number;
  totalVisitors?: number;
  totalNotVisitsed?: number;
  totalAccompWorkers?: number;
};

const columns = {
  pin: 'Pincode',
  totalVisited: 'Total Visited',
  totalNotVisitsed: 'Total not Visit',
  dailyVisitors: 'Today visitors',
  totalAccompWorkers: 'Total Accom.',
  totalVisitors: 'Total visitors',
};

const nothing = '--';

export const visits: Report<VisitReportRow | UserEntries<VisitReportRow>> = {
  url: URLS.visitReport,
  query: viewQuery(3),
  rowsOf: (rows: VisitReportRow[]) =>
    groupReportByUser(
      rows,
      (row) => ({
        userId: row.visitorId,
        userName: row.visitorName,
        emailId: row.visitorEmailId,
        visitorContactNo: row.visitorContactNo,
      }),
      (row) => row,
    ),
  card(row, { at, goDown, rightsIn }) {
    if (isUserEntries(row)) {
      const maySeeNumber = rightsIn(at).includes(PermissionsMapper.CAN_ACCESS_CONTACT);
      return (
        <UserCard
          key={String(row.userId)}
          name={row.userName}
          about={[row.emailId, ...(maySeeNumber ? [row.visitorContactNo] : [])]}
          startsOpen
          entries={row.entries.map((entry) => [
            { label: 'PIN code', value: entry.pin },
            ...figures(
              entry,
              { totalVisited: 'Total visited data' },
              { nothing, open: () => openVisited(entry) },
            ),
          ])}
        />
      );
    }
    const { state, district, pin, totalAccompWorkers } = row;
    return (
      <AreaCard
        title={pin || district || state || 'INDIA'}
        onPress={() => goDown({ state, district, pin: pin ? String(pin) : undefined })}
        rows={figures(
          row,
          {
            totalVisitors: 'Total visitors',
            totalVisited: 'Total visited',
            totalNotVisitsed: 'Not visited data',
            totalAccompWorkers: 'Total accompained workers',
          },
          {
            nothing,
            texts: { totalAccompWorkers },
            open: (field) =>
              field === 'totalVisited' && at.district ? openVisited(row) : undefined,
          },
        )}
      />
    );
  },
  lines: 4,
  hasViews: true,
  filter: {},
  paper: {
    columns: { district: columns, ...byArea(columns) },
    entries: {
      pin: 'PIN Code',
      totalVisited: 'Total Visited',
      totalPinVisited: 'Total PinVisited',
    },
    title: districtTitle,
  },
};

/** The press handler that opens the members visited in an area, or only those of one visitor. */
function openVisited(row: VisitReportRow) {
  const { state, district, pin, visitorId: userId, visitorName: userName } = row;
  if (!row.totalVisited) return undefined;
  const area = { uiState: state, uiDistrict: district, pincode: pin };
  return behind('visitdetails', {
    parameters: compactObject({ ...area, userId, userName }),
  });
}
