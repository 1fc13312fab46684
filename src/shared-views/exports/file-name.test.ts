import { fileName, today } from './file-name';

test('an exported file is named by its title and the day', () => {
  jest.setSystemTime(new Date(2025, 2, 5, 23, 59));
  expect(fileName('Phase 1 (WB, Nadia) | 700001', `${today()}.pdf`)).toBe(
    'Phase 1 (WB, Nadia) _ 700001 05-03-2025.pdf',
  );
});

test.each([
  ['../../databases/kx', '_.._databases_kx.pdf'],
  ['C:\\Temp\n\u0000', 'C__Temp__.pdf'],
  ['..', 'Report.pdf'],
])('the file of a report titled %p is neither hidden nor in another folder', (title, name) =>
  expect(fileName(title, '.pdf')).toBe(name),
);

test('a long name is cut so that a phone can save it, and keeps its ending', () => {
  const name = fileName('ইষ্টভৃতি '.repeat(40), ' 05-03-2025.xlsx');
  expect(Buffer.byteLength(name)).toBeGreaterThan(250);
  expect(Buffer.byteLength(name)).toBeLessThanOrEqual(255);
  expect(name).toMatch(/ 05-03-2025\.xlsx$/);
});
