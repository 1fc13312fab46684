import { financialYearOptions } from './records';

test.each([
  ['2027-03-31', '2026-2027'],
  ['2027-04-01', '2027-2028'],
])('on %s the newest financial year to choose is %s', (day, newest) => {
  const years = financialYearOptions(new Date(`${day}T12:00`));
  expect(years).toHaveLength(7);
  expect(years[0]).toEqual({ title: newest, value: Number(newest.slice(0, 4)) });
});
