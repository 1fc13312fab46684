import { matchPhonetically } from './match-phonetically';

test.each([
  ['Fanindra Nath Das', 'Phanindra', true],
  ['Fanindra Nath Das', 'Kamala', false],
  // A double blank doesn't count as a word that two names share.
  ['Fanindra  Das', 'Kamala  Roy', false],
  ['', ' ', false],
  [undefined, null, false],
])('%p and %p sound alike: %p', (name, other, same) => {
  expect(matchPhonetically(name, other)).toBe(same);
});

test.each([
  ['Fanindra Nath Das', ' PHANINDRA   DAS ', true],
  ['Fanindra Nath Das', 'Kamala Das', false],
  ['Das Das', 'Das Das', false],
])('%p and %p have two sounds in common: %p', (name, other, same) => {
  expect(matchPhonetically(name, other, 2)).toBe(same);
});
