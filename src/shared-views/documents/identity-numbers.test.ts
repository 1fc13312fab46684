import { act, renderHook } from '@testing-library/react-native';

import { useUniversalIdValidation } from './identity-numbers';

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
