import { daysUntil, isOldEnough, monthsUntil, yearsUntil } from './initiation-date';

const last = new Date(2024, 5, 12);

test('no date after the last day can be put together, and every earlier one can', () => {
  const years = yearsUntil(last);
  expect([years[0], years.at(-1)]).toEqual([2024, 1900]);
  expect(monthsUntil(last, 2024).at(-1)).toBe(6);
  expect(monthsUntil(last, 2023).at(-1)).toBe(12);
  const lastDays = [
    [2024, 6],
    [2024, 5],
    [2023, 6],
    [2024, 2],
    [1900, 2],
    [2023, 12],
  ].map(([year, month]) => daysUntil(last, year, month).at(-1));
  expect(lastDays).toEqual([12, 31, 30, 29, 28, 31]);
});

test('a member is at least eight years old by the calendar', () => {
  expect(isOldEnough('1960-12-31', 1968)).toBe(true);
  expect(isOldEnough('1960-01-01', 1967)).toBe(false);
});
