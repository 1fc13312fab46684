const DAY = 24 * 60 * 60 * 1000;

const dayOf = (time: number) => new Date(time).toISOString().slice(0, 10);

/** Days are texts such as "2024-03-05": in alphabetical order the earliest comes first. */
export const daysAgo = (count: number) => dayOf(Date.now() - count * DAY);
export const today = () => daysAgo(0);
export const addDays = (day: string, count: number) => dayOf(Date.parse(day) + count * DAY);

export const now = () => new Date().toISOString();

/** Whether a day or time lies between two days, both included; an empty one sets no limit. */
export const isBetween = (time: string, from?: string | null, to?: string | null) =>
  (!from || time.slice(0, 10) >= from) && (!to || time.slice(0, 10) <= to);
