import { daysAgo } from '@/common/dates';
import { compactObject } from '@/common/form';
import { allCapsToTitleCase } from '@/common/text';
import { uiArea, type Area } from '@/shared-views/areas/records';
import { getStateCode } from '@/shared-views/areas/states';
import type { Days } from '@/shared-views/efforts/effort-days';
import type { Effort } from '@/shared-views/efforts/effort-line';

/** Whose work shows: field workers, district administrators, super users. */
export type Level = 'fw' | 'da' | 'su';

export const levels: Record<Level, { option: string; title: string }> = {
  fw: { option: 'Field level', title: 'Effort-Field level' },
  da: { option: 'District level', title: 'Effort-District level' },
  su: { option: 'Super user', title: 'Effort-Super level' },
};

export type EffortFilter = Days & { area: Area; filterBy: Level };

type Count = number | null;

/** What a user has done, in all or on one day. */
export type EffortRow = Effort & {
  approveCount?: Count;
  rejectCount?: Count;
  resetCount?: Count;
  updateDate?: string | null;
};

export type LeaderBoard = { [Name in `${Level}LeaderBoard`]?: EffortRow[] | null };

/** The response has one field for each level, and only that of the requested one is filled. */
export const boardOf = (answer?: LeaderBoard): EffortRow[] =>
  answer?.fwLeaderBoard ?? answer?.daLeaderBoard ?? answer?.suLeaderBoard ?? [];

const PAGE = 200;

/** The service counts work up to yesterday. Yesterday can end a period, but not begin one. */
export function effortQuery({ area, filterBy, fromDate, toDate }: EffortFilter) {
  return compactObject({
    ...uiArea(area),
    filterBy,
    fromDate: fromDate === daysAgo(1) ? daysAgo(2) : fromDate,
    toDate: toDate === daysAgo(0) ? daysAgo(1) : toDate,
    pageSize: PAGE,
  });
}

/** "Nadia,WB", or "West Bengal" */
export const placeName = ({ state, district }: Area) =>
  district ? `${allCapsToTitleCase(district)},${getStateCode(state)}` : allCapsToTitleCase(state);

/** "Field level(Nadia,WB)": what a PDF is about. */
export function paperTitle(subject: string, area: Area) {
  const within = area.district
    ? placeName(area)
    : [placeName(area), 'India'].filter(Boolean).join();
  return `${subject}(${within})`;
}

const reviews = { totalReviewCount: 'Total reviewed' };

/** The columns of a PDF: field workers file corrections, the others review them. */
export const boardColumns = (level: Level) => ({
  fullName: 'User name',
  state: 'State',
  district: 'District',
  ...(level === 'fw'
    ? { totalUpdateCount: 'Total updated' }
    : {
        ...reviews,
        approveCount: 'Total approved',
        rejectCount: 'Total reject',
        resetCount: 'Total reset',
      }),
});

export const dailyColumns = (level: Level) => ({
  ...(level === 'fw'
    ? { totalUpdateCount: 'Total updated' }
    : {
        ...reviews,
        approveCount: 'Approved count',
        rejectCount: 'Reject count',
        resetCount: 'Reset count',
      }),
  updateDate: 'Working date',
});
