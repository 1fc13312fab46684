import { matchPhonetically } from './match-phonetically';

test.each([
  ['Fanindra Nath Das', 'Phanindra', true],
  ['Fanindra Nath Das', 'Kamala', false],
  // A doubled blank is no word that two names could share.
  ['Fanindra  Das', 'Kamala  Roy', false],
  ['', ' ', false],
  [undefined, null, false],
])('%p and %p', (name, other, same) => {
  expect(matchPhonetically(name, other)).toBe(same);
});
