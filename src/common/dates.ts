// Not from `Intl`: phones may lack the English month names.
const MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];

/** "March" for 3. */
export const monthName = (month: number) => MONTHS[month - 1];

/** JavaScript engines parse other formats differently, or as another day. */
const ISO = /^\d{4}-\d{2}-(\d{2})(T\d{2}:\d{2}(:\d{2}(\.\d+)?)?(Z|[+-]\d{2}:\d{2})?)?$/;

type DateValue = Date | number | string | null;

function parseIso(text: string): Date | null {
  const [, day, time] = ISO.exec(text) ?? [];
  if (!day) return null;
  if (time) return new Date(text);
  // A date without a time would be read as midnight UTC: west of Greenwich that is the day before.
  const date = new Date(`${text}T00:00`);
  // The 31st of February would be a day in March.
  return date.getDate() === Number(day) ? date : null;
}

/** The date that a value stands for, or null without a valid one. A text must be an ISO date. */
export function parseYMDToDate(value?: DateValue): Date | null {
  if (value === null || value === undefined) return null;
  const date = typeof value === 'string' ? parseIso(value) : new Date(value);
  return date && !Number.isNaN(date.getTime()) ? date : null;
}

/** "5 Mar 2024" in the phone's time zone, or null without a valid date. */
export function formatDate(value?: DateValue): string | null {
  const date = parseYMDToDate(value);
  return date && `${date.getDate()} ${MONTHS[date.getMonth()].slice(0, 3)} ${date.getFullYear()}`;
}

/** "2024-03-05", the day in the phone's time zone. */
export const formatDateOnly = (date: Date) =>
  [
    String(date.getFullYear()).padStart(4, '0'),
    String(date.getMonth() + 1).padStart(2, '0'),
    String(date.getDate()).padStart(2, '0'),
  ].join('-');

/** The date this many days before today, such as "2024-03-05"; 0 is today. */
export function daysAgo(days: number) {
  const date = new Date();
  date.setDate(date.getDate() - days);
  return formatDateOnly(date);
}
