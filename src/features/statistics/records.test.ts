import { filterAfter, noFilter, type Filter, type Way } from './records';

const fields: Filter = {
  area: { state: 'ASSAM', district: 'CACHAR' },
  fromDate: '2025-01-01',
  toDate: '2025-02-01',
  start: '2025-03-01',
  end: '2025-04-01',
  roleTypes: ['SPR'],
  roles: ['Ritwik'],
  userName: 'Asha',
  email: 'asha@',
  since: '2024-12-25',
  until: '2025-12-25',
};

const none = noFilter();
const { roleTypes, start, end, fromDate, toDate, roles } = none;
const noReach = { roleTypes, start, end };
const elsewhere = { ...noReach, area: undefined };

test.each<[string, Way, Partial<Filter>, Partial<Filter>]>([
  ['"Apply Filters" in a district', 'applied', {}, {}],
  ['"Apply Filters" in a state', 'applied', { area: { state: 'ASSAM' } }, noReach],
  ['a step of the trail', 'back', {}, elsewhere],
  ['an area', 'down', {}, elsewhere],
  ['"Pincode Wise"', 'switched', {}, elsewhere],
  ['an area after half a range of days', 'down', { toDate }, { ...elsewhere, fromDate, toDate }],
  ['another tab', 'opened', {}, { ...noReach, area: undefined, fromDate, toDate, roles }],
])('%s keeps only the filter fields that apply there', (_, way, edited, emptied) => {
  const before = { ...fields, ...edited };
  expect(filterAfter(way, before)).toEqual({ ...before, ...emptied });
});
