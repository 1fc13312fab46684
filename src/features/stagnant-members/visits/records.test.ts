import { validate } from '@/common/rules';

import {
  bodyOf,
  formOf,
  isStored,
  linkFields,
  newAddressOf,
  visitRules,
  withCategories,
  type VisitHistoryRecord,
} from './records';

const member = { SL_NO: 7, state_name: 'WEST BENGAL', district_name: 'NADIA', pin: null };
const person = {
  mem_key: '50',
  mem_name: 'Asha',
  mem_surname: null as never,
  mem_family_code: '500000000000',
};

const scope = { memKey: 7, uiState: 'WEST BENGAL', uiDistrict: 'NADIA' };
const said = {
  contact: '9876543210',
  comments: ' at home ',
  categories: [{ feedbackCd: 5, feedbackMsg: 'Address changed' }],
};
const sent = { contact: '9876543210', comments: ' at home ', feedbackCategory: ['5'] };

test('a new visit sends its filled fields, and whether it began with a person of a family', () => {
  expect(bodyOf({ ...formOf({}), ...said }, member, {})).toEqual({
    ...scope,
    ...sent,
    accomp_wrk_dtl: [],
  });
  expect(bodyOf({ ...formOf({ person }), ...said }, member, { person })).toEqual({
    ...scope,
    ...sent,
    familyCode: '500000000000',
    phlMemCode: '50',
    phlFullName: 'Asha',
    isEdited: false,
  });
});

test('an edited visit goes back with all that its record holds', () => {
  const record = {
    memKey: 7,
    visitId: 'x1',
    validPincode: '741101',
    latitude: '23.4',
    familyCode: '500000000000',
    phlMemCode: '50',
    comments: 'old',
    feedbackCategory: [{ feedbackCategoryId: 1, feedbackCategoryMsg: 'Met the member' }],
    accomp_wrk_dtl: [{ accompWrkId: 'RC1', accompWrkName: 'Asha' }],
    visitDate: '2026-01-01',
    visitedBy: 'me',
    user_id: 1,
    wishlistName: 'Monday',
  } as VisitHistoryRecord;
  expect(bodyOf({ ...formOf({ record }), comments: 'new' }, member, { record })).toEqual({
    ...scope,
    visitId: 'x1',
    validPincode: '741101',
    latitude: '23.4',
    familyCode: '500000000000',
    phlMemCode: '50',
    comments: 'new',
    feedbackCategory: ['1'],
    accomp_wrk_dtl: ['RC1'],
    isEdited: true,
  });
});

test('a visit counts as stored once the service has all that was sent', () => {
  const [met, moved] = [1, 5].map((code) => ({ feedbackCd: code, feedbackMsg: '' }));
  const record = {
    memKey: 7,
    contact: '9876543210',
    comments: 'at home',
    landmark: 'Temple',
    feedbackCategory: [1, 5].map((code) => ({ feedbackCategoryId: code, feedbackCategoryMsg: '' })),
    accomp_wrk_dtl: null,
  };
  // An emptied field isn't sent.
  const form = { ...formOf({ record }), categories: [moved, met], landmark: '' };
  expect(isStored(form, member, record)).toBe(true);
  expect(isStored({ ...form, comments: 'at home again' }, member, record)).toBe(false);
  expect(isStored({ ...form, categories: [moved] }, member, record)).toBe(false);
  expect(isStored({ ...form, workers: [{ ritwikCode: 'RC1' } as never] }, member, record)).toBe(
    false,
  );
});

test('a changed family code counts only once its person was picked', () => {
  const form = { ...formOf({ person }), ...said };
  const changed = { ...form, familyCode: '600000000000', ...linkFields() };
  expect(validate(form, visitRules)).toEqual({});
  expect(validate(changed, visitRules)).toEqual({ familyCode: 'Please verify familycode' });
  expect(validate({ ...changed, familyCode: '' }, visitRules)).toEqual({});
  // The service would keep the family code of an earlier visit.
  expect(validate({ ...changed, familyCode: '' }, visitRules, form)).toHaveProperty('familyCode');
  expect(bodyOf(changed, member, { person })).not.toHaveProperty('phlMemCode');
});

test('an incomplete PIN code is refused, and cleared once the category "Address changed" is removed', () => {
  const half = { ...formOf({}), ...said, visitPincode: '7411' };
  expect(validate(half, visitRules)).toEqual({ visitPincode: 'PIN Code is incomplete' });
  expect(withCategories(half, [])).toEqual({ categories: [], visitPincode: '' });
  expect(withCategories({ ...half, visitPincode: '741101' }, [])).toEqual({ categories: [] });
});

test('a PIN code added to an earlier visit needs its own district', () => {
  const stored = { ...formOf({}), ...said, visitState: 'WEST BENGAL', visitDistrict: 'NADIA' };
  const lost = { visitPincode: '741101', visitDistrict: '' };
  expect(validate(stored, visitRules, stored)).toEqual({});
  expect(validate({ ...stored, ...lost }, visitRules, stored)).toEqual({
    visitDistrict: 'District is required',
  });
  expect(validate({ ...formOf({}), ...said, ...lost }, visitRules, formOf({}))).toEqual({});
});

test.each([
  [5, '14 College Para, 741101'],
  [1, ''],
])('a visit’s new address is shown only if its category says so: %i', (code, shown) => {
  const feedbackCategory = [{ feedbackCategoryId: code, feedbackCategoryMsg: '' }];
  const told = { address: '14 College Para', landmark: null, visitPincode: '741101' };
  expect(newAddressOf({ memKey: 7, feedbackCategory, ...told })).toBe(shown);
});
