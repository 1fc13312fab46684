import { allCapsToTitleCase, getStateCode, normalizeItem, normalizeWithKeyMap } from './text';

test.each([
  ['WEST  BENGAL', 'West Bengal'],
  ['24-PARGANAS', '24-parganas'],
  [undefined, ''],
])('%s in title case', (text, title) => {
  expect(allCapsToTitleCase(text)).toBe(title);
});

test('a name without a code stays as it is', () => {
  expect(['WEST BENGAL', 'Assam', 'LADAKH', null].map(getStateCode)).toEqual([
    'WB',
    'Assam',
    'LADAKH',
    null,
  ]);
});

test.each([
  ['GOA', { id: 'list-4', title: 'GOA' }],
  [{ stateName: 'ASSAM' }, { id: 'list-4', title: 'ASSAM' }],
  [
    { id: 7, name: 'X', code: 3 },
    { id: 'list-7', title: 'X', subtitle: 'code: 3' },
  ],
  [
    { key: 'k', title: null, po: 'PANAJI' },
    { id: 'list-k', title: 'k', subtitle: 'po: PANAJI' },
  ],
  [null, { id: 'list-4', title: 'Item 5' }],
  [true, { id: 'list-4', title: 'Item 5' }],
])('%j as a picker entry', (item, entry) => {
  expect(normalizeItem(item, 4)).toEqual(entry);
});

test('a record under the names that the screen shows', () => {
  const record = { sl_no: 12, name: null, state: 'GOA' };
  expect(normalizeWithKeyMap(record, { sl_no: 'Serial', name: 'Name' })).toEqual({
    Serial: '12',
    Name: '',
    state: 'GOA',
  });
});
