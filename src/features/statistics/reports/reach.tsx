import { URLS } from '@/api/urls';
import { compactObject } from '@/common/form';
import { holdsWords } from '@/common/search';
import { uiArea } from '@/shared-views/areas/records';

import { AreaCard, figures, UserCard } from '../cards';
import { behind } from '../detail-screens';
import { byArea, districtTitle } from '../paper';
import { ALL, type Page, type Report } from '../records';
import { groupReportByUser, isUserEntries, type UserEntries } from '../user-entries';

type Place = {
  state?: string;
  district?: string;
  pincode?: string | number;
  userId?: string | number;
  userName?: string | null;
};

type Entry = Omit<Place, 'pincode'> & {
  pin?: string | number;
  totalReachCount?: number;
  totalRestoredCount?: number;
};

/** How many defaulters of an area were reached, and how many have given again. */
type ReachReportRow = Place & {
  country?: string;
  emailId?: string | null;
  defaulters?: number;
  reached?: number;
  restored?: number;
  totalUniqueUsers?: number;
};

const columns = { defaulters: 'Defaulters', reached: 'Reached', restored: 'Restored' };

/** The figures that open a list of members. */
const lists: Record<string, 'REACHED' | 'RESTORED' | undefined> = {
  reached: 'REACHED',
  totalReachCount: 'REACHED',
  restored: 'RESTORED',
  totalRestoredCount: 'RESTORED',
};

/** Passes on the roles and days of the figure. The service lists the members of all days. */
const openMembers =
  (counts: object, { state, district, pincode, userId, userName }: Place, { query }: Page) =>
  (field: string) => {
    const type = lists[field];
    if (!type || !Number((counts as Record<string, unknown>)[field])) return undefined;
    const { roles, start, end } = query as Partial<Record<string, string>>;
    const area = { uiState: state, uiDistrict: district, pincode };
    return behind('reachDetails', {
      parameters: { ...compactObject({ ...area, userId, userName, roles, start, end }), type },
    });
  };

export const reach: Report<ReachReportRow | UserEntries<Entry>> = {
  url: URLS.REACH_REPORT_20,
  query({ at, way, byUser, filter: { roleTypes, start, end } }) {
    if (at.allCountries) return { cumulative: true };
    const { state, district } = at;
    const area = uiArea(at);
    const mode = district ? 2 : '';
    switch (way) {
      case 'opened':
        return { ...area, cumulative: state && !district ? false : undefined };
      case 'back':
        return { ...area, mode };
      case 'down':
        return state ? { ...area, mode, cumulative: false } : { cumulative: false };
      case 'switched':
        return { ...area, mode: byUser ? 2 : 1 };
      case 'applied': {
        if (!district) return state ? area : { cumulative: false };
        const roles = roleTypes.includes(ALL) ? '' : roleTypes.join(',');
        return compactObject({ ...area, mode: byUser ? 2 : undefined, roles, start, end });
      }
    }
  },
  rowsOf: (rows: ReachReportRow[]) =>
    groupReportByUser(
      rows,
      ({ userId, userName, emailId }) => ({ userId, userName, emailId }),
      (row): Entry => ({
        pin: row.pincode,
        totalReachCount: row.reached,
        totalRestoredCount: row.restored,
        state: row.state,
        district: row.district,
        userId: row.userId,
        userName: row.userName,
      }),
    ),
  card(row, page) {
    if (isUserEntries(row)) {
      const total = row.entries.find(({ pin }) => !pin);
      const pins = row.entries.filter(({ pin }) => pin);
      return (
        <UserCard
          key={String(row.userId)}
          name={row.userName}
          about={[row.emailId]}
          collapsible={pins.length > 1}
          totals={
            total &&
            figures(
              { ...total, pins: pins.length },
              {
                pins: 'Total PIN codes',
                totalReachCount: 'Total Reached',
                totalRestoredCount: 'Total Restored',
              },
              { nothing: '--' },
            )
          }
          entries={pins.map((entry) => [
            { label: 'PIN code', value: entry.pin },
            ...figures(
              entry,
              { totalReachCount: 'Reached', totalRestoredCount: 'Restored' },
              {
                nothing: '0',
                open: openMembers(
                  entry,
                  { ...entry, pincode: entry.pin, userName: row.userName },
                  page,
                ),
              },
            ),
          ])}
        />
      );
    }
    const { country, state, district, pincode } = row;
    return (
      <AreaCard
        title={pincode || district || state || country || 'INDIA'}
        onPress={pincode ? undefined : () => page.goDown({ state, district })}
        rows={figures(
          row,
          {
            defaulters: 'Total Defaulters',
            reached: 'Total Reached',
            restored: 'Total Restored',
            totalUniqueUsers: 'Total Workers',
          },
          {
            nothing: '0',
            texts: { defaulters: !row.defaulters && '--' },
            open: page.at.district ? openMembers(row, row, page) : undefined,
          },
        )}
      />
    );
  },
  lines: 4,
  hasViews: true,
  search: {
    placeholder: 'Search in displayed result',
    inDistrict: true,
    find: (rows, text) =>
      rows.filter((row) =>
        holdsWords(
          isUserEntries(row)
            ? [row.userName, row.emailId, ...row.entries.map(({ pin }) => pin)]
            : [row.pincode],
          text,
        ),
      ),
  },
  filter: {
    fields: ({ district }) => (district ? ['roleTypes', 'reachDays'] : []),
    holds: ({ roleTypes, start, end }) => Boolean(roleTypes.length || start || end),
  },
  paper: {
    columns: {
      district: { pincode: 'Pincode', totalUniqueUsers: 'Total workers', ...columns },
      ...byArea(columns),
    },
    entries: {
      pin: 'PIN Code',
      totalReachCount: 'Total reached',
      totalRestoredCount: 'Total restored',
    },
    title: districtTitle,
  },
};
