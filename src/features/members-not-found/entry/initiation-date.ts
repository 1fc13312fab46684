/** The earliest year that is offered. */
const FIRST_YEAR = 1900;

/** Nobody is initiated younger. */
const LEAST_AGE = 8;

const upTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1);

/** The years up to that of `last`, the newest first. */
export const yearsUntil = (last: Date) =>
  upTo(last.getFullYear() - FIRST_YEAR + 1).map((back) => last.getFullYear() + 1 - back);

/** The months of a year that don't lie after `last`. */
export const monthsUntil = (last: Date, year: number) =>
  upTo(year === last.getFullYear() ? last.getMonth() + 1 : 12);

export function daysUntil(last: Date, year: number, month: number) {
  const isLastMonth = year === last.getFullYear() && month === last.getMonth() + 1;
  // Day 0 of the next month is the last day of this one.
  return upTo(isLastMonth ? last.getDate() : new Date(year, month, 0).getDate());
}

/** Whether somebody born on that day can have been initiated in that year. */
export const isOldEnough = (dateOfBirth: string, year: number) =>
  year - Number(dateOfBirth.slice(0, 4)) >= LEAST_AGE;
