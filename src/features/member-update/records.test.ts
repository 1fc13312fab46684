import { validate } from '@/common/rules';
import type { MemberSearchResult } from '@/shared-views/members/records';

import {
  addressesRules,
  bodyOf,
  correctionPermission,
  formOf,
  initiationRules,
  linkFields,
  personalRules,
} from './records';

const MINE = true;
const ANOTHERS = false;

test.each<[ReturnType<typeof correctionPermission>, string, boolean, Partial<MemberSearchResult>]>([
  ['yes', 'reset by the district', ANOTHERS, { recordStatus: 3 }],
  ['yes', 'with my rejected correction', MINE, { recordStatus: '6' }],
  ['no', "with another's rejected correction", ANOTHERS, { recordStatus: 6 }],
  ['no', 'with my correction in progress', MINE, { recordStatus: 1, migrationReviewed: 0 }],
  ['no', 'in approval', MINE, { recordStatus: 5, migrationReviewed: 1, migrated: 2 }],
  ['unclear', "with another's correction in progress", ANOTHERS, { recordStatus: 1 }],
  ['unclear', 'without a status', ANOTHERS, { recordStatus: null }],
])('the permission to correct is "%s" for a record %s', (right, _, isMine, record) => {
  expect(correctionPermission({ memberKey: 1, ...record }, isMine)).toBe(right);
});

test('a record is sent back whole, with empty texts for what it lacks', () => {
  const record = {
    memberKey: 1,
    fullName: 'Asha',
    memStatus: 1,
    inactiveReason: 7,
    addressPermanent: 'OLD ROAD 12',
    // Some codes come as numbers.
    recommendedPinCode: 741101,
    permanentAddressLine2: 'NEAR TANK',
    createdBy: 5,
  };
  const body = bodyOf(formOf(record));
  const { permanentAddressLine1, permanentPin, permanentLandmark, ...others } = body;
  expect({ permanentAddressLine1, permanentPin, permanentLandmark }).toEqual({
    permanentAddressLine1: 'OLD ROAD 12',
    permanentPin: '741101',
    permanentLandmark: 'NEAR TANK',
  });
  expect(Object.values(others)).toEqual(Array(25).fill(''));
});

const form = formOf({ memberKey: 1 });

test('an active member needs a linked family code and a phone number, another one neither', () => {
  const deceased = { ...form, memStatus: 3, memberFamilyCode: '500000000000' };
  expect(validate(deceased, initiationRules)).toEqual({});
  expect(validate({ ...deceased, ...linkFields() }, initiationRules)).toEqual({
    memberFamilyCode: 'Please verify FC',
  });
  expect(
    validate({ ...deceased, contactNumber: '91830012344' }, initiationRules).contactNumber,
  ).toBe('Enter a correct phone number of 10 digits');
  const half = { contactNumber: '983001234' };
  const active = { ...form, memStatus: 2, memberFamilyCode: '500000000000', ...half };
  expect(validate(active, initiationRules)).toEqual({
    memberFamilyCode: 'Please verify FC',
    contactNumber: 'Required a correct phone number of 10 digits',
  });
  const linked = {
    ...active,
    ...linkFields({ mem_key: '1', mem_name: '', mem_surname: '', enc_mem_key: 'x' }),
  };
  expect(validate(linked, initiationRules)).not.toHaveProperty('memberFamilyCode');
});

test('a deceased member may lack an address, but not have a wrong one', () => {
  const wrong = {
    ...form,
    memStatus: 3,
    permanentAddressLine1: 'SHORT',
    presentAddressLine1: 'OLD ROAD 12\nNADIA',
    presentLandmark: 'TANK #2',
  };
  const characters = 'Allowed characters: - _ , . | ` ; : / ( ) + & = \' "';
  expect(validate(wrong, addressesRules)).toEqual({
    permanentAddressLine1: 'Address is required with at least 10 characters',
    presentAddressLine1: characters,
    presentLandmark: characters,
  });
  // A wrong address that is already stored doesn't keep the worker from filing a death.
  expect(validate(wrong, addressesRules, wrong)).toEqual({});
  expect(Object.keys(validate({ ...form, memStatus: 2 }, addressesRules))).toHaveLength(12);
  // The look-up of this PIN code has brought no places.
  const moved = { ...form, memStatus: 3, permanentPin: '753001' };
  const places = { permanentState: 'WEST BENGAL', permanentDistrict: 'NADIA' };
  for (const stored of [{ permanentPin: '741101' }, { permanentPin: '753001', ...places }]) {
    const errors = validate(moved, addressesRules, { ...form, ...stored });
    expect(Object.keys(errors)).toEqual(Object.keys(places));
  }
  // No stored place could be lost.
  expect(validate(moved, addressesRules, form)).toEqual({});
  expect(validate(moved, addressesRules, moved)).toEqual({});
  const halfPin = { ...form, memStatus: 2, permanentPin: '7411' };
  expect(validate(halfPin, addressesRules)).toHaveProperty('permanentPin');
});

test('a suggested ritwik must have been picked', () => {
  const typed = { ...form, suggestedRitwikName: 'Biren' };
  expect(validate(typed, personalRules)).toHaveProperty('suggestedRitwikName');
  expect(validate({ ...typed, suggestedRitwikCode: 'RC1' }, personalRules)).toEqual({});
});
