import type { RoleLocationEntry } from '@/session/records';

import {
  groupByRoleAndState,
  hasChanges,
  isIn,
  isPlaced,
  requestOf,
  type Details,
} from './records';

const before: Details = {
  contact_number: '9800000001',
  verifiedEmailId: 'asha@kx.example',
  address: '12, STATION ROAD',
  pincode: '741101',
  state_name: 'WEST BENGAL',
  district_name: 'NADIA',
};

test.each([
  ['an emptied address', { address: ' ' }, false],
  ['an emptied PIN code', { pincode: '', state_name: '', district_name: '' }, false],
  ['another address', { address: '14, STATION ROAD' }, true],
  ['a short PIN code', { pincode: '74110', state_name: '', district_name: '' }, true],
])('a profile counts as changed only by a new value: %s', (_, edit, isChange) => {
  expect(hasChanges({ ...before, ...edit }, before)).toBe(isChange);
});

test.each([
  ['whose district is still to be picked', { pincode: '755555', district_name: '' }, false],
  ['with its district', { pincode: '741102' }, true],
  ['that stays, of a record without a district', { district_name: '' }, true],
])('only a new PIN code must have its district: a PIN code %s', (_, edit, placed) => {
  expect(isPlaced({ ...before, ...edit }, before)).toBe(placed);
});

test('a request sends only what changed, and a PIN code always with its state and district', () => {
  const request = requestOf({ ...before, pincode: '741102' }, before);
  expect(Object.entries(request).filter(([, text]) => text)).toEqual([
    ['pinCode', '741102'],
    ['stateName', 'WEST BENGAL'],
    ['districtName', 'NADIA'],
  ]);
});

test.each([
  ['in the service’s own spelling', { address: '14, Station Road ' }, {}, true],
  ['beside what a colleague changed', { address: '14, STATION ROAD' }, { pincode: '700001' }, true],
  ['but for its number', { address: '14, STATION ROAD', contact_number: '9800000002' }, {}, false],
])('only a whole change counts as arrived: the profile has it %s', (_, edit, other, arrived) => {
  const edited = { ...before, ...edit };
  const profile = { ...before, address: '14, STATION ROAD', ...other };
  expect(isIn(profile, { edited, request: requestOf(edited, before) })).toBe(arrived);
});

test('roles keep all their areas, in the order in which they came', () => {
  const entry = (state: string | null, district: string | null, status: string | null) =>
    ({
      drm_role_name: 'Worker',
      durlm_state: state,
      durlm_district: district,
      durlm_status: status,
    }) satisfies RoleLocationEntry;
  const list = [
    entry('ASSAM', 'KAMRUP', ''),
    entry(null, null, null),
    entry('ASSAM', 'KAMRUP', 'Paused'),
    entry('', null, null),
  ];
  const states = groupByRoleAndState(list).get('Worker')!;
  expect([...states].map(([state, districts]) => [state, Object.fromEntries(districts)])).toEqual([
    ['ASSAM', { KAMRUP: ['Active', 'Paused'] }],
    ['null', { null: ['Active'] }],
    ['', { null: ['Active'] }],
  ]);
});
