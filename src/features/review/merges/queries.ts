import { messageOf } from '@/api/answers';
import { getData, getRows, patchAPI, postAPI } from '@/api/client';
import { findInPages } from '@/api/find-in-pages';
import { idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { conflict } from '@/api/write-checks';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import { MERGED } from '@/shared-views/members/record-status';

import { listQueries, sourceOf, type Family, type ReviewFilter } from '../records';
import {
  asksTheSame,
  familyMergeReview,
  isReviewed,
  serialMergeReview,
  type FCMergeRequest,
  type MergeDecision,
  type MergeDetails,
  type MergePart,
  type RequestedFamilyCode,
  type SerialMergeRecord,
  type SerialMergeRequest,
} from './records';

/**
 * The page size isn't known: only a page with a single request, or none, is sure to be the last
 * one.
 */
const LEAST = 2;

const familyMergeKey = ({ memkey }: FCMergeRequest) => memkey;

const loadFamilyMerges = (filter: ReviewFilter, page: number, signal: AbortSignal) =>
  getRows<FCMergeRequest>(URLS.FetchMergedFCReviewDataURL, {
    query: listQueries['FC Merge data'](filter, page),
    signal,
  });

export const useFamilyMerges = (applied: Applied<ReviewFilter>) =>
  usePagedList({
    name: 'familyMerges',
    applied,
    load: loadFamilyMerges,
    pageSize: LEAST,
    idOf: familyMergeKey,
  });

export async function fetchFamilyMerge({ memkey }: FCMergeRequest, signal: AbortSignal) {
  const path = { memKey: memkey };
  const answer = await getData<RequestedFamilyCode[] | null>(URLS.reviewMergedFCDataURL, {
    path,
    signal,
  });
  // The service sends null when no family code waits any more.
  const parts = answer === null ? [] : answer;
  if (!Array.isArray(parts)) throw new Error(SOMETHING_WENT_WRONG);
  return { parts };
}

/** The message when an earlier try without a response turns out to have been processed. */
const REVIEWED = 'This request has been reviewed';

type Pending<Request> = {
  load: (filter: ReviewFilter, page: number, signal: AbortSignal) => Promise<Request[]>;
  keyOf: (request: Request) => string | number;
  request: Request;
  /** A filter that leaves few requests besides this one. */
  near: ReviewFilter;
};

/**
 * Whether a request is no longer waiting: then the list has others, but not this one. An empty list
 * proves nothing, as the service may show this reviewer no requests at all.
 */
async function isDecided<Request>(pending: Pending<Request>, signal: AbortSignal) {
  const { load, keyOf, request, near } = pending;
  const key = keyOf(request);
  if (await findInPages((page) => load(near, page, signal), keyOf, key)) return false;
  const { state, district, sourceType } = near;
  const others = (await load({ state, district, sourceType }, 1, signal)).map(keyOf);
  return others.length > 0 && !others.includes(key);
}

/**
 * Rejects if others have reviewed or changed the request since the reviewer opened it. A request
 * without parts may have been reviewed, or never have had any: the list of requests tells which.
 */
async function expectUnchanged<Part extends MergePart, Request>(
  now: MergeDetails<Part>,
  seen: MergeDetails<Part>,
  pending: Pending<Request>,
  signal: AbortSignal,
) {
  if (now.parts.length) {
    if (asksTheSame(now.parts, seen.parts)) return;
    throw conflict('This request was changed meanwhile. Nothing was sent.');
  }
  if (await isDecided(pending, signal)) throw conflict(`${REVIEWED}. Nothing was sent.`);
}

type FamilyReview = {
  request: FCMergeRequest;
  seen: MergeDetails<RequestedFamilyCode>;
  decision: MergeDecision<RequestedFamilyCode>;
  filter: ReviewFilter;
};

export const sendFamilyMergeReview = idempotentWrite({
  keyOf: ({ request }) => `review of family codes for ${request.memkey}`,
  check: async ({ request, seen, filter: { state, district } }, signal) => {
    const near = { state, district, serialNumber: String(request.memkey) };
    const pending = { load: loadFamilyMerges, keyOf: familyMergeKey, request, near };
    await expectUnchanged(await fetchFamilyMerge(request, signal), seen, pending, signal);
  },
  send: async ({ request, decision, filter }: FamilyReview) =>
    messageOf(
      await patchAPI(URLS.reviewMergeFCcodeURL, {
        path: { memKey: request.memkey },
        body: familyMergeReview(decision, filter),
      }),
    ),
  look: async (review, sent, signal) => {
    const { parts } = await fetchFamilyMerge(review.request, signal);
    const isWaiting = ({ memberCode }: RequestedFamilyCode) =>
      parts.some((part) => part.memberCode === memberCode);
    return isReviewed([review, ...sent], isWaiting) ? REVIEWED : NOT_ARRIVED;
  },
  typed: ({ decision: { isApproved, comment } }) => [isApproved, comment],
});

const serialMergeKey = ({ memKey }: SerialMergeRequest) => memKey;

const loadSerialMerges = (filter: ReviewFilter, page: number, signal: AbortSignal) =>
  getRows<SerialMergeRequest>(URLS.mergeMemkeyList, {
    query: listQueries['SL Merge Review'](filter, page),
    signal,
  });

export const useSerialMerges = (applied: Applied<ReviewFilter>) =>
  usePagedList({
    name: 'serialMerges',
    applied,
    load: loadSerialMerges,
    pageSize: LEAST,
    idOf: serialMergeKey,
  });

type SerialMergeDetails = {
  primaryMemkeyData?: SerialMergeRecord;
  mergeRequestedMemKeysData?: SerialMergeRecord[] | null;
};

export async function fetchSerialMerge(
  { state, district, memberCode, memKey }: SerialMergeRequest,
  filter: ReviewFilter,
  signal: AbortSignal,
) {
  const { primaryMemkeyData: primary, mergeRequestedMemKeysData: parts } =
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
  return { primary, parts: parts ?? [] };
}

type SerialReview = {
  request: SerialMergeRequest;
  seen: MergeDetails<SerialMergeRecord>;
  decision: MergeDecision<SerialMergeRecord>;
  filter: ReviewFilter;
};

export const sendSerialMergeReview = idempotentWrite({
  keyOf: ({ request }) => `review of serial numbers for ${request.memKey}`,
  check: async ({ request, seen, decision, filter }, signal) => {
    // This list can't be searched by serial number, so the PIN code narrows it.
    const near = { ...filter, pin: request.pincode ?? filter.pin };
    const pending = { load: loadSerialMerges, keyOf: serialMergeKey, request, near };
    const now = await fetchSerialMerge(request, filter, signal);
    await expectUnchanged(now, seen, pending, signal);
    // Another request may have merged this serial number into another one meanwhile.
    const { memKey, currentRecordStatus } = now.primary ?? {};
    const isMerged = Number(currentRecordStatus) === MERGED;
    if (decision.isApproved && isMerged && String(memKey) === String(request.memKey)) {
      throw conflict(`${memKey} has been merged itself by now. Nothing was sent.`);
    }
  },
  send: async ({ request, seen, decision, filter }: SerialReview) =>
    messageOf(
      await postAPI(URLS.mergeMemkeyReview, {
        body: serialMergeReview(decision, request, seen.primary, sourceOf(filter)),
      }),
    ),
  look: async (review, sent, signal) => {
    const { parts } = await fetchSerialMerge(review.request, review.filter, signal);
    const isWaiting = ({ memKey }: SerialMergeRecord) =>
      parts.some((part) => part.memKey === memKey);
    return isReviewed([review, ...sent], isWaiting) ? REVIEWED : NOT_ARRIVED;
  },
  typed: ({ decision: { isApproved, comment } }) => [isApproved, comment],
});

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
