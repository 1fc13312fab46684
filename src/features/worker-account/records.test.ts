import { validate } from '@/common/rules';

import {
  addedSince,
  balanceOf,
  bankRules,
  noBankDetails,
  type BankDetailsForm,
  type WithdrawalRequest,
} from './records';

test.each([
  [-500, -500],
  ['1,23,456.50', 123456.5],
  ['0', 0],
  [null, undefined],
])('a balance of %p can be compared as %p', (totalBalance, balance) =>
  expect(balanceOf({ totalBalance })).toBe(balance),
);

const request = (amount: number, appliedOn = '2026-04-01', statusId = 84): WithdrawalRequest => ({
  ...{ amount, appliedOn, statusId },
  statusDesc: '',
});

test.each<[string, before: WithdrawalRequest[], now: WithdrawalRequest[], added: number[]]>([
  ['the same sum again', [request(5)], [request(5), request(5)], [5]],
  ['an earlier one that was rejected', [request(5)], [request(5, undefined, 85)], []],
  ['one that moves another off the page', [request(5), request(7)], [request(9), request(5)], [9]],
])('only a withdrawal that was added since counts as new: %s', (_, before, now, added) =>
  expect(addedSince(before, now).map(({ amount }) => amount)).toEqual(added),
);

const complete: BankDetailsForm = {
  bankAccountNumber: '123456789',
  bankIfscCode: 'SNRB0000009',
  accountHolderName: 'Asha Sen',
  bankName: 'SONAR BANK',
  bankBranchName: 'NADIA',
  bankDoc: { uri: 'file:///page.jpg', name: 'page.jpg', type: 'image/jpg' },
};

const required = 'This field is required';

test.each<[string, Partial<BankDetailsForm>, object]>([
  ['complete', {}, {}],
  [
    'empty',
    noBankDetails,
    {
      accountHolderName: required,
      bankAccountNumber: required,
      bankIfscCode: required,
      bankDoc: 'Bank document is required',
    },
  ],
  ['too short a number', { bankAccountNumber: '12345678' }, { bankAccountNumber: /account/ }],
  ['a code in small letters', { bankIfscCode: 'snrb0000009' }, { bankIfscCode: /IFSC/ }],
  [
    'a code that no bank has',
    { bankName: '', bankBranchName: '' },
    { bankName: required, bankBranchName: required },
  ],
])('bank details get the right error messages: %s', (_, changes, messages) => {
  const expected = Object.entries(messages).map(([field, message]) => [
    field,
    message instanceof RegExp ? expect.stringMatching(message) : message,
  ]);
  expect(validate({ ...complete, ...changes }, bankRules)).toEqual(Object.fromEntries(expected));
});
