import { matchesEntry, type EntryRecord } from './records';

const ram: EntryRecord = {
  devoteeFirstName: 'RAM',
  devoteeMiddleName: 'KUMAR',
  devoteeLastName: 'DAS',
  guardianFirstName: 'HARI',
  guardianLastName: 'DAS',
  mobile: '9800123456',
};

test.each<[string, EntryRecord, boolean]>([
  ['with his middle name', ram, true],
  ['without his middle name', { ...ram, devoteeMiddleName: '' }, true],
  [
    'with his middle name joined to the first one',
    { ...ram, devoteeFirstName: 'Ram Kumar', devoteeMiddleName: undefined },
    true,
  ],
  ['his brother', { ...ram, devoteeFirstName: 'LAKSHMAN' }, false],
  ['his brother of the same first name', { ...ram, devoteeMiddleName: 'GOPAL' }, false],
  ['a namesake with another phone', { ...ram, mobile: '9800123457' }, false],
  ['as he was written before a correction', { ...ram, devoteeLastName: 'DASS' }, true],
])('a listed entry counts as the one sent for Ram only if it is his: %s', (_, listed, isHis) => {
  const before = { ...ram, devoteeLastName: 'DASS' };
  expect(matchesEntry([ram, before], listed)).toBe(isHis);
});

test.each([
  ['+9779851012345', '9779851012345'],
  ['+6591234567', '6591234567'],
  ['9800123456', '+91 98001 23456'],
])('the phone number %s may be listed as %s', (mobile, listed) => {
  expect(matchesEntry([{ ...ram, mobile }], { ...ram, mobile: listed })).toBe(true);
});
