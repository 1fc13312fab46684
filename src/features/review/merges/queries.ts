import { messageOf } from '@/api/answers';
import { getData, getRows, patchAPI, postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import type { Area } from '@/shared-views/areas/records';

import { listQueries, sourceOf, type Family, type ReviewFilter } from '../records';
import {
  familyMergeReview,
  serialMergeReview,
  type FCMergeRequest,
  type MergeDecision,
  type RequestedFamilyCode,
  type SerialMergeRecord,
  type SerialMergeRequest,
} from './records';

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
