import { act, renderHook } from '@testing-library/react-native';

import { useUniversalIdValidation, validateGmail, validatePassword } from './validators';

const WEAK =
  'Password must have 8+ chars, 1 uppercase, 1 lowercase, 1 number, and 1 special character';

test.each([
  [validateGmail, '  ', 'Email is required'],
  [validateGmail, 'asha@kx', 'Enter a valid Gmail address'],
  [validateGmail, 'asha sen@kx.example', 'Enter a valid Gmail address'],
  [validateGmail, ' asha@post.kx.example ', null],
  [validatePassword, '  ', 'Password is required'],
  [validatePassword, 'sample@123', WEAK],
  [validatePassword, 'Sample 123', null],
  [validatePassword, `Sample@1${'x'.repeat(56)}`, null],
  [validatePassword, `Sample@1${'x'.repeat(57)}`, WEAK],
])('%p of "%s" says %p', (validate, text, message) => {
  expect(validate(text)).toBe(message);
});

test.each([
  ['abcde 1234 f', 'PAN', null],
  ['1234 5678 9012', 'AADHAAR', null],
  ['abc1234567', 'VOTER', null],
  ['A1234567', 'PASSPORT', null],
  ['000000000000', 'UNKNOWN', 'Invalid ID number'],
  [' ', 'UNKNOWN', null],
])('the identity number "%s" is of kind %s', (text, idType, idError) => {
  const { result } = renderHook(useUniversalIdValidation);
  let valid: boolean | undefined;
  act(() => void (valid = result.current.validate(text)));
  expect(valid).toBe(idType !== 'UNKNOWN');
  expect(result.current).toMatchObject({ idType, idError });
});
