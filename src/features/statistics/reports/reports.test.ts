import type { Scope } from '@/shared-views/areas/trail-to';

import { paperOf } from '../paper';
import type { Asked, Filter, Way } from '../records';
import { leaderboard, reports } from '.';
import { calculatePercentage } from './all-reports';

const filter: Filter = {
  fromDate: '',
  toDate: '',
  start: '2025-01-01',
  end: '',
  roleTypes: ['SPR', 'JK'],
  roles: ['Ritwik'],
  userName: 'Asha',
  email: '',
  since: '2024-12-25',
  until: '2025-12-25',
};

const world: Scope = { allCountries: true };
const india: Scope = {};
const state: Scope = { state: 'ASSAM' };
const district: Scope = { state: 'ASSAM', district: 'CACHAR' };
const pin: Scope = { ...district, pin: '788001' };

const uiState = 'ASSAM';
const uiDistrict = 'CACHAR';
const pincode = '788001';
const [start, end] = ['2024-12-25', '2025-12-25'];
const roleTypes = ['Ritwik'];

/** The query as it is sent, without undefined fields. */
function sent(tab: string, at: Scope, way: Way, more: Partial<Asked> = {}) {
  const asked = { at, way, filter, byUser: true, everywhere: true, ...more };
  return JSON.parse(JSON.stringify(reports[tab]!.query(asked)));
}

test.each<[string, Scope, Way, object]>([
  ['All Reports', world, 'opened', { cumulated: true }],
  ['All Reports', india, 'down', {}],
  ['All Reports', district, 'down', { uiState, uiDistrict }],
  ['Phase 1', state, 'down', { uiState }],

  ['Reach Report', world, 'back', { cumulative: true }],
  ['Reach Report', state, 'opened', { uiState, cumulative: false }],
  ['Reach Report', state, 'back', { uiState, mode: '' }],
  ['Reach Report', india, 'down', { cumulative: false }],
  ['Reach Report', district, 'down', { uiState, uiDistrict, mode: 2, cumulative: false }],
  ['Reach Report', state, 'applied', { uiState }],
  [
    'Reach Report',
    district,
    'applied',
    { uiState, uiDistrict, mode: 2, roles: 'SPR,JK', start: '2025-01-01' },
  ],

  ['Stag WishList Report', world, 'opened', { cumulative: true, mode: 1 }],
  ['Stag WishList Report', district, 'opened', { uiState, uiDistrict }],
  ['Stag WishList Report', district, 'back', { uiState, uiDistrict, mode: 2 }],
  ['Stag WishList Report', state, 'down', { uiState, mode: 1, cumulative: false }],
  ['Visit Report', district, 'applied', { uiState, uiDistrict, mode: 3 }],
  ['Visit Report', pin, 'down', { uiState, uiDistrict, pincode, mode: 3, cumulative: false }],

  ['Defaulter dynamics report', state, 'opened', { uiState, cumulative: false, start, end }],
  ['Defaulter dynamics report', district, 'back', { uiState, uiDistrict, start, end }],
  ['Defaulter dynamics report', india, 'applied', { cumulative: false, start, end }],
  [
    'Defaulter dynamics report',
    pin,
    'down',
    { uiState, uiDistrict, pincode, mode: 2, cumulative: false, start, end },
  ],

  ['User Login Report', india, 'back', { roleTypes }],
  ['User Login Report', { state: 'ALL' }, 'down', { showUsers: true, roleTypes }],
  [
    'User Login Report',
    { state: 'ASSAM', district: 'ALL' },
    'down',
    { uiState, showUsers: true, roleTypes },
  ],
  ['User Login Report', district, 'applied', { uiState, uiDistrict, userName: 'Asha', roleTypes }],

  ['IV Deposit Report', india, 'opened', { cumulative: true }],
  ['IV Deposit Report', india, 'back', {}],
  ['IV Deposit Report', pin, 'applied', { state: 'ASSAM', district: 'CACHAR' }],
])('%s for the area %j, reached by "%s", sends the query %j', (tab, at, way, query) => {
  expect(sent(tab, at, way)).toEqual(query);
});

test('"Pincode Wise" sends mode 1 once chosen, but no mode in a filtered reach report', () => {
  const byPin = { byUser: false };
  const area = { uiState, uiDistrict };
  expect(sent('Visit Report', district, 'switched', byPin)).toEqual({ ...area, mode: 1 });
  expect(sent('Reach Report', district, 'switched', byPin)).toEqual({ ...area, mode: 1 });
  expect(sent('Reach Report', district, 'applied', byPin)).not.toHaveProperty('mode');
});

test('yesterday is not counted yet by the leaderboard', () => {
  jest.setSystemTime(new Date(2025, 2, 1, 12));
  const asked = { at: india, way: 'applied', byUser: true, everywhere: true } as const;
  const query = (fromDate: string) =>
    leaderboard.query({ ...asked, filter: { ...filter, fromDate } }).fromDate;
  expect(['2025-02-28', '2025-02-20', ''].map(query)).toEqual(['2025-02-27', '2025-02-20', '']);
});

test.each([
  ['200', '150', '50', 50],
  [3, 1, 0, 33.33],
  [200, 10, 20, -5],
  [0, 0, 0, 0],
])('of %j members %j are active and %j of these give nothing: %d %%', (...counts) => {
  const [total, active, defaulters, percentage] = counts;
  expect(calculatePercentage(total, active, defaulters)).toBe(percentage);
});

const titles: [string, Scope, string][] = [
  ['All Reports', district, 'All Reports (AS, Cachar)'],
  ['Phase 1', state, 'Phase 1 ( AS )'],
  ['Phase 3', india, 'Phase 3 ( INDIA )'],
  ['Visit Report', district, 'Visit Report (Cachar, AS)'],
  ['Reach Report', state, 'Reach Report ( Assam, INDIA )'],
  ['Defaulter dynamics report', pin, 'Defaulter dynamics report (AS, Cachar, 788001) | (A - B)'],
  ['Defaulter dynamics report', state, 'Defaulter dynamics report ( AS | (A - B) )'],
  ['Defaulter dynamics report', india, 'Defaulter dynamics report ( INDIA | | (A - B) )'],
  ['Defaulter dynamics report', world, 'DEFAULTER DYNAMIC REPORT'],
];

test.each(titles)('%s of %j is exported as "%s"', (tab, at, title) => {
  const query = { start: 'A', end: 'B' };
  expect(paperOf(tab, reports[tab]!.paper, { at, query }, []).title).toBe(title);
});

test('users are exported with their entries, and a report that can’t be exported says so', () => {
  const users = [{ userId: 1, userName: 'Asha', emailId: null, entries: [{ pin: '788001' }] }];
  const paper = paperOf(
    'Visit Report',
    reports['Visit Report']!.paper,
    { at: district, query: {} },
    users,
  );
  expect(paper).toMatchObject({ groups: users, columns: { pin: 'PIN Code' } });
  const refused = () =>
    paperOf('All Reports', reports['All Reports']!.paper, { at: world, query: {} }, []);
  expect(refused).toThrow('Whole Country Report cannot be exported for now');
});
