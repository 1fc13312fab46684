import type { Applied } from '@/api/use-applied';
import type { AreaScope } from '@/session/permissions';
import { startArea, type Area } from '@/shared-views/areas/records';
import type { FieldWorker } from '@/shared-views/areas/places';

import type { MemberUnderReview } from './updates/records';

const reviewTabs = ['Update Data', 'FC Merge data', 'SL Merge Review'] as const;
export type ReviewTab = (typeof reviewTabs)[number];

export const isReviewTab = (name: string): name is ReviewTab =>
  (reviewTabs as readonly string[]).includes(name);

/** What waits in one state, or in one district of it. */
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

/** Who asked for a merge of serial numbers: lists hold the requests of one source. */
export const sourceTypes = ['FAMILYCODE', 'PARTIAL', 'FWREQUESTED'];

/**
 * Where the reviewer stands and what he wants to see there. With a district it is what waits there,
 * else how much waits in each area below.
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
  /** That of merge requests. */
  familyCode?: string;
  sourceType?: string;
  /** The result of a search by serial number, in any area. */
  found?: MemberUnderReview[];
};

/** Who has one family code. */
export type Family = {
  address?: string | null;
  members: { name?: string | null; lastOffering?: string | number | null }[];
};

/** What each tab's list is given. */
export type ListProps = {
  applied: Applied<ReviewFilter>;
  /** What the reviewer may do in the area on screen. */
  rights: string[];
};

/** Where a user begins on a tab; nothing for one who may see no area. */
export const startFilter = (grant: AreaScope): ReviewFilter => ({ state: startArea(grant).state });

/** The count in the filter's badge: texts, and what is switched on, but no chosen options. */
export const countFilters = (filter: ReviewFilter) =>
  Object.values(filter).filter(
    (value) => value === true || (typeof value === 'string' && value.trim() !== ''),
  ).length;

/** The service wants an empty text for an area without a name. */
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
