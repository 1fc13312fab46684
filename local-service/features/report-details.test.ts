import type { Call, Operations } from '../operation';
import { operations } from '../operations';
import { filings } from '../shared/filings';
import { createStore } from '../store';

const store = createStore(1500);
const userOf = (name: string) => store.users.find(({ email }) => email === `${name}@kx.example`)!;
const ask = (operation: keyof Operations, query: Call['query'], user = store.users[0]): any[] =>
  (operations[operation]({ store, user, path: query, body: query, query }) as any).data;

const district = { uiState: 'WEST BENGAL', uiDistrict: 'NADIA' };

type Row = Record<string, any>;
type Case = {
  report: string;
  query?: Row;
  list: string;
  /** For each figure, what the request for its members asks in addition to the report's. */
  figures: Record<string, Row>;
  of?: (row: Row) => Row;
};

const ofUser = ({ userId, visitorId }: Row) => ({ userId: userId ?? visitorId });

const cases: Case[] = [
  {
    report: 'v1/reports/superadminAggregate',
    list: 'v1/print/members',
    figures: {
      total_active_count: { status: 'active' },
      total_inactive_count: { status: 'inactive' },
      total_stagnant_data: {},
    },
  },
  {
    report: 'v1/reports/fetchStagnantReport',
    list: 'v1/reports/fetchStagnantReport',
    figures: { totalWishlist: { mode: 3 } },
    of: ofUser,
  },
  {
    report: 'v1/reports/visit',
    query: { mode: '1' },
    list: 'v1/fetchVisitData',
    figures: { totalVisited: {} },
  },
  {
    report: 'v1/reports/visit',
    list: 'v1/fetchVisitData',
    figures: { totalVisited: {} },
    of: ofUser,
  },
  {
    report: 'v1/reports/fetchRejectedReport',
    list: 'v1/members/fetchRejectedDetailsData',
    figures: {
      da_rejected: { rejectionType: 'DARejected' },
      su_rejected: { rejectionType: 'SURejected' },
    },
    of: ofUser,
  },
  {
    report: 'v1/report/reach',
    query: { roles: 'NON-WORKER' },
    list: 'v1/fetchReachData',
    figures: { reached: { type: 'REACHED' }, restored: { type: 'RESTORED', key: '1' } },
  },
  {
    report: 'v1/report/reach',
    query: { mode: '2' },
    list: 'v1/fetchReachData',
    figures: { reached: { type: 'REACHED' }, restored: { type: 'RESTORED', key: '1' } },
    of: ofUser,
  },
  {
    report: 'v1/report/defaulter/dynamics',
    query: { start: '2020-01-01', end: '2100-01-01' },
    list: 'v1/details/defaulter/dynamics',
    figures: {
      newlyAdded: { key: '0' },
      cleared: { key: '1' },
      clearedByFlag: { key: '2' },
      clearedByStatus: { key: '3' },
    },
  },
];

test.each(cases)(
  'each figure of $report equals the number of members listed for it (case $#)',
  ({ report, query, list, figures, of }) => {
    const rows: Row[] = ask(`GET ${report}`, { ...district, ...query }).flat();
    for (const [figure, asked] of Object.entries(figures)) {
      const counts = rows.map((row) => row[figure]);
      const members = rows.map((row) => {
        const pincode = row.pincode ?? row.pin;
        const about = { ...district, ...query, pincode, ...of?.(row), ...asked, pageSize: '5000' };
        return ask(`GET ${list}`, about).length;
      });
      expect([figure, ...members]).toEqual([figure, ...counts]);
      expect(Math.max(...counts)).toBeGreaterThan(0);
    }
  },
);

test('screens that count the same members agree', () => {
  const [worker, ritwik] = ['worker', 'ritwik'].map((name) => userOf(name));
  const inNadia = (report: string): Row =>
    ask(`GET ${report}`, { uiState: 'WEST BENGAL' }).find((row) => row.district === 'NADIA');
  const listed = (viewType: string) => {
    const query = { ...district, viewType, pageNo: '1', printAll: true };
    return (ask('GET v1/touchlists/details/:pageNo', query) as Row).members.length;
  };
  const [own] = ask('GET v1/reports/fwUpdateStats', {}, worker);
  const refused = ask('GET v1/reports/fetchRejectedReport', district).find(
    ({ userId }) => userId === worker.id,
  );
  const ritwikCodes = [{ rc: ritwik.ritwikCode }];
  const open = filings(store).filter(({ memKey }) => !memKey);
  const counts = {
    defaulters: [
      inNadia('v2/stateWise-count').total_defaulter_count,
      inNadia('v1/report/reach').defaulters,
      inNadia('v1/report/defaulter/dynamics').totalDefaulters,
      listed('notTouchedByMe') + listed('myList'),
    ],
    'inactive members of a ritwik': [
      (ask('POST v1/ritwiks/me/oblatecounts', {}, ritwik) as Row).TotalInactiveRecords,
      ask('POST v1/ritwiks/oblate-statistics', { ritwikCodes })[0].TotalInctive,
      ask('POST v1/ritwiks/me/oblates', { memStatus: '3', pageSize: '1000' }, ritwik).length,
    ],
    'rejected corrections of a worker': [
      own.totalDARejected + own.totalSURejected,
      refused.da_rejected + refused.su_rejected,
    ],
    'members whose record nobody finds': [
      store.philPersons.filter(({ notFoundBy }) => notFoundBy).length,
      new Set(open.map(({ form }) => form.phlMemCode)).size,
    ],
  };
  for (const [what, [first, ...others]] of Object.entries(counts)) {
    expect(first).toBeGreaterThan(0);
    expect([what, ...others]).toEqual([what, ...others.map(() => first)]);
  }
});

test('a user’s daily counts add up to his total on the leaderboard', () => {
  for (const [filterBy, count] of [
    ['fw', 'totalUpdateCount'],
    ['da', 'totalReviewCount'],
    ['su', 'totalReviewCount'],
  ]) {
    const boardOf = (query: Row): Row[] =>
      (ask('GET v1/reports/leaderBoard/details', { filterBy, pageSize: '1000', ...query }) as Row)[
        `${filterBy}LeaderBoard`
      ];
    const [first] = boardOf({});
    const days = boardOf({ userId: String(first.userId) });
    expect(days.length).toBeGreaterThan(1);
    expect(days.reduce((sum, day) => sum + day[count], 0)).toBe(first[count]);
  }
});

test('a worker’s own figures count what is in his history', () => {
  const worker = userOf('worker');
  const [own] = ask('GET v1/reports/fwUpdateStats', {}, worker);
  const countIn = (list: string) => ask(`GET ${list}`, { state: 'WEST BENGAL' }, worker).length;
  expect([countIn('v1/history/me'), countIn('v1/members/update_history')]).toEqual([
    own.totalUpdated,
    own.totalDARejected + own.totalSURejected,
  ]);
});
