// Written out, because phones may lack the data to name months in English.
const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

const DAY_ONLY = /^\d{4}-\d{2}-\d{2}$/;

type DateValue = Date | number | string | null;

/** The date that a value stands for, or null without a valid one. */
export function parseYMDToDate(value?: DateValue): Date | null {
  if (value === null || value === undefined || value === '') return null;
  const isDay = typeof value === 'string' && DAY_ONLY.test(value);
  // A day alone would count as midnight in Greenwich, which is the day before further west.
  const date = new Date(isDay ? `${value}T00:00` : value);
  return Number.isNaN(date.getTime()) ? null : date;
}

/** "5 Mar 2024" in the phone's time zone, or null without a valid date. */
export function formatDate(value?: DateValue): string | null {
  const date = parseYMDToDate(value);
  return date && `${date.getDate()} ${MONTHS[date.getMonth()]} ${date.getFullYear()}`;
}

/** "2024-03-05", the day in the phone's time zone. */
export const formatDateOnly = (date: Date) =>
  [
    String(date.getFullYear()).padStart(4, '0'),
    String(date.getMonth() + 1).padStart(2, '0'),
    String(date.getDate()).padStart(2, '0'),
  ].join('-');
