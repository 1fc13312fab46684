// Written out, because phones may lack the data to name months in English.
const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

const DAY_ONLY = /^\d{4}-\d{2}-\d{2}$/;

/** "5 Mar 2024" in the phone's time zone, or null without a valid date. */
export function formatDate(value?: Date | number | string | null): string | null {
  if (value === null || value === undefined || value === '') return null;
  const isDay = typeof value === 'string' && DAY_ONLY.test(value);
  // A day alone would count as midnight in Greenwich, which is the day before further west.
  const date = new Date(isDay ? `${value}T00:00` : value);
  if (Number.isNaN(date.getTime())) return null;
  return `${date.getDate()} ${MONTHS[date.getMonth()]} ${date.getFullYear()}`;
}
