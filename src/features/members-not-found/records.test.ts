import {
  hasSerial,
  isDisputable,
  isFilingOf,
  isOpen,
  isSameMember,
  saysTheSame,
  toBody,
  toForm,
  type KXNFForm,
  type KXNFRecord,
} from './records';

test('a listed filing is sent back with the field names that the service accepts', () => {
  const listed: KXNFRecord = {
    id: 7,
    status: 2,
    memKey: '400123',
    remark: 'No such family',
    dikshyarthiFName: 'Asha',
    permPincode: '741101',
    currentPinCode: '741102',
    comment: 'Met at home',
    year: 2001,
    month: null,
  };
  const body = toBody(toForm(listed), listed.id);
  expect(body).toMatchObject({
    id: 7,
    dikshyarthiFName: 'Asha',
    dikshyarthiMName: '',
    permPinCode: '741101',
    currentPinCode: '741102',
    comments: 'Met at home',
    year: 2001,
    month: '',
  });
  for (const field of ['permPincode', 'comment', 'status', 'memKey', 'remark']) {
    expect(body).not.toHaveProperty(field);
  }
});

test('of a new filing only what was touched is sent', () => {
  expect(toBody({ dikshyarthiFName: 'Asha', month: null, comparedName: 'Asha' })).toEqual({
    dikshyarthiFName: 'Asha',
    month: '',
  });
});

test('a listed filing matches the sent one if only capitals differ, but not after a correction', () => {
  const listed: KXNFRecord = { id: 7, dikshyarthiFName: 'Asha', year: 2001, comment: '' };
  const sent = { dikshyarthiFName: 'Asha', year: 2001, month: null };
  expect(saysTheSame(listed, sent)).toBe(true);
  expect(saysTheSame({ ...listed, dikshyarthiFName: 'ASHA' }, sent)).toBe(true);
  expect(saysTheSame(listed, { ...sent, comments: 'Met at home' })).toBe(false);
});

const gita = {
  phlMemCode: '51',
  dikshyarthiFName: 'Gita',
  dikshyarthiLName: 'Das',
  gender: 'F',
  dob: '1966-05-04',
  contactNumber: '5512345678',
};
const phanindra = { ...gita, dikshyarthiFName: 'Phanindra', gender: 'M', dob: '1960-05-04' };
const misspelt = { ...gita, dikshyarthiFName: 'Gta' };

test.each<[string, KXNFForm, KXNFForm[], boolean]>([
  ['herself in capitals', { ...gita, dikshyarthiFName: 'GITA' }, [], true],
  ['her husband, filed before', phanindra, [], false],
  ['herself before her name was corrected', misspelt, [misspelt], true],
  ['a sister whose name was never sent here', misspelt, [], false],
  [
    'her husband, whose name was first in this form',
    phanindra,
    [{ ...misspelt, dikshyarthiFName: 'Phanindra' }],
    false,
  ],
  ['a namesake in another family', { ...gita, phlMemCode: '52' }, [], false],
])('a filing is recognised as Gita’s only if it is about her: %s', (_, filed, versions, isHers) => {
  expect(isFilingOf({ id: 7, ...filed }, gita, [...versions, gita])).toBe(isHers);
});

const corrected = { dob: '1966-05-14', contactNumber: '5512345670' };

test.each<[string, KXNFForm, boolean]>([
  ['her name, birth date and number', { ...misspelt, ...corrected }, true],
  ['all but her name', { ...gita, ...corrected, phlMemCode: '52', gender: 'M' }, true],
  ['only her name, to quite another', { ...gita, dikshyarthiFName: 'Parvati' }, true],
  ['her husband', phanindra, false],
  ['a sister', { ...gita, ...corrected, dikshyarthiFName: 'Parvati' }, false],
  [
    'a brother whose name sounds the same',
    { ...gita, dikshyarthiFName: 'Gait', gender: 'M' },
    false,
  ],
])('a form counts as the same member’s only if it is, after a change to %s', (_, form, isSame) => {
  expect(isSameMember(gita, form)).toBe(isSame);
});

test('the status decides what can be done with a filing', () => {
  const codes = [undefined, null, '', 1, 2, 3, 5, 7, 9, 11, 12, '1', '3', '7'];
  const filings = codes.map((status, id) => ({ id, status }));
  const withStatus = (test: (filing: KXNFRecord) => boolean) =>
    filings.filter(test).map(({ status }) => status);
  expect(withStatus(isOpen)).toEqual([1, 2, '1']);
  expect(withStatus(hasSerial)).toEqual([3, 7, 9, 11, 12]);
  expect(withStatus(isDisputable)).toEqual([7, 9, 12, '7']);
});
