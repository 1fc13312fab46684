import { renderHook } from '@testing-library/react-native';

import { hasSequentialPattern, usePasswordRules } from './password-rules';

test.each([
  ['x234y', true],
  ['xCBAy', true],
  ['7zyx', true],
  ['😀😀😀abc', true],
  ['12a45', false],
  ['aBc', false],
  ['901', false],
  ['yza', false],
  ['', false],
])('a sequence such as abc or 321 is found in "%s": %s', (text, found) => {
  expect(hasSequentialPattern(text)).toBe(found);
});

const owner = { firstName: 'ASHA', lastName: '', gmail: 'Mo@Kx.in7' };

test.each([
  ['Monsoon@72', []],
  ['', ['hasNumber', 'hasUpper', 'hasLower', 'hasSpecial', 'minLength', 'noName']],
  ['monsoon', ['hasNumber', 'hasUpper', 'hasSpecial', 'minLength']],
  ['Monsoon!72', ['hasSpecial']],
  ['Monsoon@345', ['noSequence']],
  ['My-asha@72', ['noName']],
  ['KelVora@72', ['noKelvora']],
  ['mO@kX.in7', ['noGmail']],
  ['mO@kX.in72', []],
])('the password "%s" breaks %j', (password, broken) => {
  const { allPassed, ...rules } = renderHook(() => usePasswordRules({ password, ...owner })).result
    .current;
  const failed = Object.entries(rules).filter(([, passed]) => !passed);
  expect(failed.map(([rule]) => rule)).toEqual(broken);
  expect(allPassed).toBe(broken.length === 0);
});
