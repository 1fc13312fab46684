import { allCapsToTitleCase, normalizeWithKeyMap } from './text';

test.each([
  ['WEST  BENGAL', 'West Bengal'],
  ['24-PARGANAS', '24-parganas'],
  [undefined, ''],
  [2024, '2024'],
])('%s in title case is "%s"', (text, title) => {
  expect(allCapsToTitleCase(text)).toBe(title);
});

test('the fields of a record get the names that the screen shows', () => {
  const record = { sl_no: 12, name: null, state: 'GOA' };
  expect(normalizeWithKeyMap(record, { sl_no: 'Serial', name: 'Name' })).toEqual({
    Serial: '12',
    Name: '',
    state: 'GOA',
  });
});
