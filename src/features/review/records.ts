import type { Applied } from '@/api/use-applied';
import type { AreaScope } from '@/session/permissions';
import { startArea, type Area } from '@/shared-views/areas/records';
import type { FieldWorker } from '@/shared-views/areas/places';

import type { MemberUnderReview } from './updates/records';

const reviewTabs = ['Update Data', 'FC Merge data', 'SL Merge Review'] as const;
export type ReviewTab = (typeof reviewTabs)[number];

export const isReviewTab = (name: string): name is ReviewTab =>
  (reviewTabs as readonly string[]).includes(name);

/** How much waits in one state, or in one district of it. */
export type ReviewCountRow = { stateName: string; districtName?: string; pending: number };

type Option = { label: string; value: string };

export const memberStatuses: Option[] = [
  { label: 'Active', value: 'active' },
  { label: 'Inactive', value: 'inactive' },
];

export const reviewStatuses: Option[] = [
  { label: 'DA Approved', value: 'approved' },
  { label: 'DA Rejected', value: 'rejected' },
  { label: 'FW Completed', value: 'pending' },
  { label: 'SU Reviewed', value: 'reviewed' },
  { label: 'SU Rejected', value: 'surejected' },
  { label: 'SU Approved', value: 'suapproved' },
  { label: 'SU Modified', value: 'sumodified' },
  { label: 'Merged', value: 'merged' },
];

/** The sources of requests to merge serial numbers. A list holds the requests of one source. */
export const sourceTypes = ['FAMILYCODE', 'PARTIAL', 'FWREQUESTED'];

/**
 * The area on screen, and the filter for it. With a district, the screen lists what waits there;
 * without one, it shows how much waits in each area below.
 */
export type ReviewFilter = Area & {
  serialNumber?: string;
  /** The members' own family code. */
  fc?: string;
  status?: Option;
  reviewStatus?: Option;
  updatedByFW?: FieldWorker;
  reviewedByDA?: FieldWorker;
  mismatchRecords?: boolean;
  fromDate?: string | null;
  toDate?: string | null;
  /** The family code of a merge request. */
  familyCode?: string;
  sourceType?: string;
  /** The result of a search by serial number, in any area. */
  found?: MemberUnderReview[];
};

/** The members who share a family code, and their address. */
export type Family = {
  address?: string | null;
  members: { name?: string | null; lastOffering?: string | number | null }[];
};

/** The props of each tab's list. */
export type ListProps = {
  applied: Applied<ReviewFilter>;
  /** What the reviewer may do in the area on screen. */
  rights: string[];
};

/** Where a user begins on a tab: at the only state that he may see, else at the country. */
export const startFilter = (grant: AreaScope): ReviewFilter => ({ state: startArea(grant).state });

/** The number on the filter's badge: texts and what is switched on, but no status or worker. */
export const countFilters = (filter: ReviewFilter) =>
  Object.values(filter).filter(
    (value) => value === true || (typeof value === 'string' && value.trim() !== ''),
  ).length;

/** The service expects an empty text where no state or district is chosen. */
export const areaQuery = ({ state = '', district = '' }: Area) => ({
  uiState: state,
  uiDistrict: district,
});

/** The query parameters of each tab's list. */
export const listQueries = {
  'Update Data': (filter: ReviewFilter, pageNo: number) => ({
    ...areaQuery(filter),
    pincode: filter.pin ?? '',
    status: filter.status?.value ?? '',
    reviewStatus: filter.reviewStatus?.value ?? '',
    updatedByFW: filter.updatedByFW?.id ?? '',
    reviewedByDA: filter.reviewedByDA?.id ?? '',
    serialNumber: filter.serialNumber ?? '',
    pageNo,
    fc: filter.fc ?? '',
    mismatchRecords: filter.mismatchRecords ?? false,
    fromDate: filter.fromDate ?? '',
    toDate: filter.toDate ?? '',
  }),
  'FC Merge data': (filter: ReviewFilter, pageNo: number) => ({
    ...areaQuery(filter),
    updatedByFW: filter.updatedByFW?.id ?? '',
    memKey: filter.serialNumber ?? '',
    pageNo,
    reviewStatus: 'pending',
  }),
  'SL Merge Review': (filter: ReviewFilter, pageNo: number) => ({
    ...areaQuery(filter),
    pincode: filter.pin ?? '',
    familyCode: filter.familyCode,
    sourceType: sourceOf(filter),
    pageNo,
  }),
};

export const sourceOf = ({ sourceType }: ReviewFilter) => sourceType ?? sourceTypes[0];
