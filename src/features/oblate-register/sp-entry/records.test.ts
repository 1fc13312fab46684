import { validate } from '@/common/rules';

import { addressRules as countries } from '../../../../local-service/places';
import {
  fieldsOf,
  freshSPEntry,
  rulesFor,
  startedOver,
  type MemberQuery,
  type SPEntryRecord,
} from './records';

const kamala = {
  FAMILY_CODE: '500000000000',
  KX_SERIAL_NUMBER: 110000,
  PHL_MEMBER_CODE: 'P2',
  FIRST_NAME: 'Kamala',
  LAST_NAME: 'Das',
  GUARDIAN_NAME: 'Hari  Pada Kumar Das',
  PINCODE: 741101,
};

test.each([
  ['Hari  Pada Kumar Das', 'Hari', 'Pada Kumar', 'Das'],
  ['Hari Das', 'Hari', '', 'Das'],
  ['Hari', 'Hari', '', ''],
  [null, '', '', ''],
])('no word of the guardian "%s" is lost', (name, first, middle, last) => {
  expect(fieldsOf({ kxData: { ...kamala, GUARDIAN_NAME: name } }, {})).toMatchObject({
    guardianFirstName: first,
    guardianMiddleName: middle,
    guardianLastName: last,
  });
});

const picked = { memCode: 'P4', familyCode: '500000000000' };

test('a member who replaces another one in the form takes over none of his data', () => {
  const first = fieldsOf({ kxData: kamala, philData: null }, { memKey: '110000' })!;
  const philData = { FIRST_NAME: 'Bimal', LAST_NAME: 'Das', ADDRESS: '12, STATION ROAD' };
  expect({ ...first, ...fieldsOf({ kxData: null, philData }, picked) }).toEqual({
    ...picked,
    memKey: '',
    devoteeFirstName: 'Bimal',
    devoteeMiddleName: '',
    devoteeLastName: 'Das',
    guardianFirstName: '',
    guardianMiddleName: '',
    guardianLastName: '',
    permAddrs: '12, STATION ROAD',
    permPincode: '',
    permState: '',
    permDistrict: '',
  });
  expect(fieldsOf({}, { memKey: '110000' })).toBeNull();
});

test('a member known only by his codes doesn’t get the serial number that was typed before', () => {
  const typed = { memKey: '110000' };
  expect({ ...typed, ...fieldsOf({}, picked) }).toEqual({ ...picked, memKey: '' });
});

test('half a family code gives way to that of the family from which the member was picked', () => {
  const codeOf = (FAMILY_CODE: string, asked: MemberQuery) =>
    fieldsOf({ kxData: { ...kamala, FAMILY_CODE } }, asked)?.familyCode;
  expect(codeOf('500000', picked)).toBe(picked.familyCode);
  expect(codeOf('600000000000', picked)).toBe('600000000000');
  expect(codeOf('500000', { memKey: '110000' })).toBe('500000');
});

test('a form started over has today’s date, or none after a paper form with another date', () => {
  const { dateOfSwast: today } = freshSPEntry();
  expect(startedOver({ dateOfSwast: '2024-01-05' }, 'offline').dateOfSwast).toBe('');
  expect(startedOver({ dateOfSwast: today }, 'offline').dateOfSwast).toBe(today);
  // Online the day can't be chosen, and yesterday's form may still be open.
  expect(startedOver({ dateOfSwast: '2024-01-05' }, 'online').dateOfSwast).toBe(today);
});

test.each<[SPEntryRecord, keyof SPEntryRecord, string | undefined]>([
  [{ dikshaPranami: '1000', acharyaPranami: '500' }, 'dikshaPranami', undefined],
  [
    { dikshaPranami: '400', acharyaPranami: '500' },
    'dikshaPranami',
    'Swastayani Pranami must be greater than or equal to Acharya Pranami',
  ],
  [{ acharyaPranami: '500' }, 'dikshaPranami', 'DikshaPranami is required.'],
  [{ permAddrs: 'AB' }, 'permAddrs', expect.stringContaining('Please use only letters')],
  [{ permAddrs: 'ROAD 1' }, 'permAddrs', 'Address is required with at least 10 characters'],
  [{ permAddrs: '1, ROAD & LANE' }, 'permAddrs', expect.stringContaining('Please use only')],
  [{ permAddrs: "1, ROAD'S END" }, 'permAddrs', undefined],
  [{ permCountry: 'NEPAL' }, 'permPincode', undefined],
  [{ mobile: '91830012344' }, 'mobile', 'Enter a correct phone number of 10 digits'],
  [{ mobile: '13800138000', permCountry: 'CHINA' }, 'mobile', undefined],
  [{ permCountry: 'BANGLADESH' }, 'permPincode', 'Permanent pincode is required.'],
  [{ govIdType: 'pan' }, 'govIdBackPage', undefined],
  [{ govIdType: 'aadhar', govIdBackPage: null }, 'govIdBackPage', 'Govt. Id BackPage is required.'],
])('an SP entry with %j has the right error, or none, for %s', (record, field, message) => {
  expect(validate(record, rulesFor('online', countries))[field]).toEqual(message);
});
