import { groupReportByUser } from './user-entries';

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
