import { daysUntil, isOldEnough, monthsUntil, yearsUntil } from './initiation-date';

const last = new Date(2024, 5, 12);

test('every date up to the last allowed one can be chosen, and none after it', () => {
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

test('a member can be initiated from the calendar year in which he turns eight', () => {
  expect(isOldEnough('1960-12-31', 1968)).toBe(true);
  expect(isOldEnough('1960-01-01', 1967)).toBe(false);
});
