/** How many entries came in, by form (KX or SP) and by mode (online or offline). */
type Totals = {
  kxTotal?: number | null;
  spTotal?: number | null;
  onlineTotal?: number | null;
  offlineTotal?: number | null;
};

/** The totals of one day. */
export type RitwikReportDetail = Totals & { submitDate?: string | null };

/** The totals of one financial year. */
export type RitwikReportPeriod = Totals & {
  period?: string | null;
  details: RitwikReportDetail[];
};

/** The first and the last day of each quarter, without the year. */
const quarters: Record<string, [first: string, last: string]> = {
  'Q1 (Apr–Jun)': ['04-01', '06-30'],
  'Q2 (Jul–Sep)': ['07-01', '09-30'],
  'Q3 (Oct–Dec)': ['10-01', '12-31'],
  'Q4 (Jan–Mar)': ['01-01', '03-31'],
};

export const CUSTOM = 'Custom Range';

export const ranges = [...Object.keys(quarters), CUSTOM];

/** The date part of a timestamp, not parsed: the phone's time zone could shift the day. */
const dayOf = ({ submitDate }: RitwikReportDetail) =>
  /^\d{4}-\d\d-\d\d/.exec(submitDate ?? '')?.[0];

/** Two days in the form "2024-03-05". The range counts once both are set. */
export type CustomRange = { start: string | null; end: string | null };

/** The days of a period that lie in the chosen range; all of them without one. */
export function daysWithin(
  days: RitwikReportDetail[],
  range: string | undefined,
  { start, end }: CustomRange,
) {
  const isBetween = (first: string, last: string, from: number) => (one: RitwikReportDetail) => {
    const day = dayOf(one)?.slice(from);
    return day !== undefined && day >= first && day <= last;
  };
  if (range === CUSTOM) return start && end ? days.filter(isBetween(start, end, 0)) : days;
  const quarter = range && quarters[range];
  return quarter ? days.filter(isBetween(...quarter, MONTH)) : days;
}

/** The position of the month in "2024-03-05". */
const MONTH = 5;
