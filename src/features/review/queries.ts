import { messageOf } from '@/api/answers';
import { getData, getRows, patchAPI, postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { allCapsToTitleCase } from '@/common/text';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import type { Area } from '@/shared-views/areas/records';
import { familyMembers } from '@/shared-views/family/family-members';
import { placeText, type PeopleList } from '@/shared-views/people/lists';

import {
  familyMergeReview,
  serialMergeReview,
  type FCMergeRequest,
  type MergeDecision,
  type RequestedFamilyCode,
  type SerialMergeRecord,
  type SerialMergeRequest,
} from './merges/records';
import {
  areaQuery,
  listQueries,
  sourceOf,
  type Family,
  type ReviewCountRow,
  type ReviewFilter,
  type ReviewTab,
} from './records';
import type { Decision, MemberUnderReview, UpdateTrailEntry } from './updates/records';

const countURLs: Record<ReviewTab, string> = {
  'Update Data': URLS.reviewUpdatedCountURL,
  'FC Merge data': URLS.reviewMergeFCCountURL,
  'SL Merge Review': URLS.mergeMemkeyCount,
};

/** What waits in each district of a state, or in each state. */
export const fetchCounts = (tab: ReviewTab, uiState: string | undefined, signal: AbortSignal) =>
  getRows<ReviewCountRow>(countURLs[tab], { query: { uiState }, signal });

// Updated records

export const useUpdatedRecords = (applied: Applied<ReviewFilter>) =>
  usePagedList({
    name: 'updatedRecords',
    applied,
    load: async (filter, page, signal) => {
      if (filter.found) return { rows: filter.found.records, last: true };
      const query = listQueries['Update Data'](filter, page);
      return getRows<MemberUnderReview>(URLS.reviewUpdatedDataURL, { query, signal });
    },
    idOf: ({ memberKey }) => memberKey ?? undefined,
  });

export const fetchUpdatesOf = (serialNo: string, signal: AbortSignal) =>
  getRows<MemberUnderReview>(URLS.FetchBySLreviewUpdatedDataURL, { path: { serialNo }, signal });

export const fetchTrail = ({ memberKey, updatedById }: MemberUnderReview, signal: AbortSignal) =>
  getRows<UpdateTrailEntry>(URLS.FetchUpdateHistoryURL, {
    query: { memKey: memberKey, fwUpdatedBy: updatedById },
    signal,
  });

type RitwikLookupRow = {
  dwd_worker_name: string;
  dwd_ritwik_code?: string | null;
  /** In capitals. */
  dwd_state_name?: string;
  dwd_district_name?: string;
};

/** Those whom a record's ritwik can be corrected to. */
export const ritwiks: PeopleList<RitwikLookupRow> = {
  find: (searchString, signal) =>
    getRows<RitwikLookupRow>(URLS.getRitwickURL, { path: { searchString }, signal }),
  keys: ['dwd_worker_name', 'dwd_ritwik_code', 'dwd_state_name', 'dwd_district_name'],
  describe: (row) => ({
    name: row.dwd_worker_name,
    place: placeText(allCapsToTitleCase(row.dwd_district_name), row.dwd_state_name),
  }),
};

/** A decision with the record that it concerns, as the reviewer saw or corrected it. */
export type Decided = {
  decision: Decision;
  record: MemberUnderReview;
  area: Area;
  rejectedReason?: string;
};

function requestDecision({ decision, record, area, rejectedReason }: Decided) {
  const { memberKey } = record;
  const { uiState, uiDistrict } = areaQuery(area);
  const path = { memKey: memberKey, memCode: memberKey };
  switch (decision) {
    case 'check':
      return postAPI(URLS.SUChekURL, { body: { ...record, memKey: memberKey, uiState } });
    case 'reset':
      return patchAPI(URLS.SUResetURL, { path, body: { uiState } });
    case 'reject':
      return patchAPI(URLS.ReviewUpdatedDataURL, {
        path,
        body: { approved: false, rejected: true, rejectedReason, uiState, uiDistrict },
      });
    case 'approve':
      return patchAPI(URLS.ReviewUpdatedDataURL, {
        path,
        body: { ...record, approved: true, rejected: false, uiState, uiDistrict },
      });
  }
}

export const sendDecision = async (decided: Decided) => messageOf(await requestDecision(decided));

// Merges

/** These lists end with a page that has one request, or none. */
const LEAST = 2;

export const useFamilyMerges = (applied: Applied<ReviewFilter>) =>
  usePagedList({
    name: 'familyMerges',
    applied,
    load: (filter, page, signal) =>
      getRows<FCMergeRequest>(URLS.FetchMergedFCReviewDataURL, {
        query: listQueries['FC Merge data'](filter, page),
        signal,
      }),
    pageSize: LEAST,
    idOf: ({ memkey }) => memkey,
  });

export async function fetchFamilyMerge({ memkey }: FCMergeRequest, signal: AbortSignal) {
  const path = { memKey: memkey };
  const parts = await getData<RequestedFamilyCode[]>(URLS.reviewMergedFCDataURL, { path, signal });
  if (!Array.isArray(parts)) throw new Error(SOMETHING_WENT_WRONG);
  return { parts };
}

export const sendFamilyMergeReview = async (
  { memkey }: FCMergeRequest,
  decision: MergeDecision<RequestedFamilyCode>,
  area: Area,
) =>
  messageOf(
    await patchAPI(URLS.reviewMergeFCcodeURL, {
      path: { memKey: memkey },
      body: familyMergeReview(decision, area),
    }),
  );

export const useSerialMerges = (applied: Applied<ReviewFilter>) =>
  usePagedList({
    name: 'serialMerges',
    applied,
    load: (filter, page, signal) =>
      getRows<SerialMergeRequest>(URLS.mergeMemkeyList, {
        query: listQueries['SL Merge Review'](filter, page),
        signal,
      }),
    pageSize: LEAST,
    idOf: ({ memKey }) => memKey,
  });

type SerialMergeDetails = {
  primaryMemkeyData?: SerialMergeRecord;
  mergeRequestedMemKeysData?: SerialMergeRecord[];
};

export async function fetchSerialMerge(
  { state, district, memberCode, memKey }: SerialMergeRequest,
  filter: ReviewFilter,
  signal: AbortSignal,
) {
  const { primaryMemkeyData: primary, mergeRequestedMemKeysData: parts = [] } =
    await getData<SerialMergeDetails>(URLS.mergeMemkeyDetails, {
      query: {
        uiState: state,
        uiDistrict: district,
        sourceType: sourceOf(filter),
        memberCode,
        sourceMemKey: memKey,
      },
      signal,
    });
  return { primary, parts };
}

export const sendSerialMergeReview = async (
  request: SerialMergeRequest,
  decision: MergeDecision<SerialMergeRecord>,
  primary: SerialMergeRecord | undefined,
  filter: ReviewFilter,
) =>
  messageOf(
    await postAPI(URLS.mergeMemkeyReview, {
      body: serialMergeReview(decision, request, primary, sourceOf(filter)),
    }),
  );

type FamilyCodeDetailsRow = {
  memFullName?: string | null;
  lastIvDate?: string | null;
  addressFields?: { fullAddress?: string | null };
};

/** Who belongs to a family of a merge request. Each row has the family's address. */
export async function fetchFamilyDetails(fc: string, signal: AbortSignal): Promise<Family> {
  const rows = await getRows<FamilyCodeDetailsRow>(URLS.checkFCDetails, { query: { fc }, signal });
  return {
    address: rows[0]?.addressFields?.fullAddress,
    members: rows.map(({ memFullName, lastIvDate }) => ({
      name: memFullName,
      lastOffering: lastIvDate,
    })),
  };
}

/** Who belongs to the family of an updated record. */
export const fetchFamilyMembers = async (fc: string, signal: AbortSignal): Promise<Family> => ({
  members: (await familyMembers(fc, signal)).map((member) => ({
    name: `${member.mem_name} ${member.mem_surname}`,
    lastOffering: member.mem_last_transaction_date,
  })),
});
