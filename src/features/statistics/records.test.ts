import { groupReportByUser } from './user-entries';
import { daysWithin } from './ritwik-report/records';
import { toggledRoleType } from './role-types';

type Row = { user?: number | string; name?: string; pin: number };

const group = (rows: Row[]) =>
  groupReportByUser(
    rows,
    ({ user, name }) => ({ userId: user, userName: name }),
    ({ pin }) => pin,
  );

test('rows are gathered by user; those of areas stay as they are', () => {
  const rows: Row[] = [
    { user: 7, name: 'Asha', pin: 1 },
    { user: 0, pin: 2 },
    { pin: 3 },
    { user: 7, name: 'Other', pin: 4 },
    { user: '7', pin: 5 },
  ];
  expect(group(rows)).toEqual([
    { userId: 7, userName: 'Asha', entries: [1, 4] },
    { userId: 0, entries: [2] },
    { userId: '7', entries: [5] },
  ]);
  const areas = [{ pin: 1 }, { pin: 2 }];
  expect(group(areas)).toBe(areas);
});

test('"ALL" stands for every role type, and gives way to a single one', () => {
  const chosen = ['SPR', 'JK', 'ADJ', 'NON-WORKER'].reduce<string[]>(toggledRoleType, []);
  expect(chosen).toEqual(['ALL']);
  expect(toggledRoleType(chosen, 'JK')).toEqual(['JK']);
  expect(toggledRoleType(['JK'], 'JK')).toEqual([]);
});

test('a quarter and a range hold their last day, whatever its time', () => {
  const [march, april, june, ...others] = [
    '2025-03-31T23:30:00Z',
    '2025-04-01',
    '2024-06-30T10:00:00',
    'soon',
    null,
  ].map((submitDate) => ({ submitDate }));
  const days = [march, april, june, ...others];
  const none = { start: null, end: null };
  expect(daysWithin(days, undefined, none)).toEqual(days);
  expect(daysWithin(days, 'Q1 (Apr–Jun)', none)).toEqual([april, june]);
  expect(daysWithin(days, 'Q4 (Jan–Mar)', none)).toEqual([march]);
  expect(daysWithin(days, 'Custom Range', none)).toEqual(days);
  const range = { start: '2025-01-01', end: '2025-03-31' };
  expect(daysWithin(days, 'Custom Range', range)).toEqual([march]);
});
