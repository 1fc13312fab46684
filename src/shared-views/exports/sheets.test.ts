import { flatSheet, sheetName } from './sheets';

test.each([
  ['Visit Report (S/24 Parganas: WB) [all]', 'Visit Report (S24 Parganas WB) '],
  ["'Phase 1'", 'Phase 1'],
  ['?*/', 'Report'],
])('the title %p names its sheet %p', (title, name) => expect(sheetName(title)).toBe(name.trim()));

test('columns come in the order records first have them, and unused ones are left out', () => {
  const columns = { a: 'A', b: 'B', c: 'C', d: 'D', other: 'A' };
  const rows = [
    { a: 1, c: null },
    { b: true, c: 'x' },
    { a: 1, other: 2 },
  ];
  const cells = flatSheet('Counts', columns, rows).rows.map((row) => row.cells);
  expect(cells).toEqual([
    ['A', 'C', 'B'],
    [1, null, undefined],
    [undefined, 'x', true],
    [2, undefined, undefined],
  ]);
  expect(flatSheet('Counts', columns, []).rows).toEqual([]);
});
