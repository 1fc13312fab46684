import { messageOf } from '@/api/answers';
import { getRows, patchAPI, postAPI } from '@/api/client';
import { idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { conflict } from '@/api/write-checks';
import { allCapsToTitleCase } from '@/common/text';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import { fetchFamilyCodeMembers, nameOf } from '@/shared-views/family/family-members';
import { findMember } from '@/shared-views/members/find-by-serial';
import { useStatusText } from '@/shared-views/members/use-status-text';
import { placeText, type PeopleList } from '@/shared-views/people/lists';

import { areaQuery, listQueries, type Family, type ReviewFilter } from '../records';
import { isSameVersion } from './record-lines';
import { decisions, type Decision, type MemberUnderReview, type UpdateTrailEntry } from './records';

export const useUpdatedRecords = (applied: Applied<ReviewFilter>) =>
  usePagedList({
    name: 'updatedRecords',
    applied,
    load: async (filter, page, signal) => {
      if (filter.found) return { rows: filter.found, last: true };
      const query = listQueries['Update Data'](filter, page);
      return getRows<MemberUnderReview>(URLS.reviewUpdatedDataURL, { query, signal });
    },
    idOf: ({ memberKey }) => memberKey ?? undefined,
    renews: !applied.query.found,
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

/** The ritwiks to choose from when a record's ritwik is corrected. */
export const ritwiks: PeopleList<RitwikLookupRow> = {
  find: (searchString, signal) =>
    getRows<RitwikLookupRow>(URLS.getRitwickURL, { path: { searchString }, signal }),
  keys: ['dwd_worker_name', 'dwd_ritwik_code', 'dwd_state_name', 'dwd_district_name'],
  describe: (row) => ({
    name: row.dwd_worker_name,
    place: placeText(allCapsToTitleCase(row.dwd_district_name), row.dwd_state_name),
    code: row.dwd_ritwik_code,
  }),
};

/** A decision with the record that it concerns. */
export type Decided = {
  decision: Decision;
  /** As the reviewer saw it. */
  seen: MemberUnderReview;
  /** With his corrections. */
  record: MemberUnderReview;
  /** The filter of the list that showed the record. */
  filter: ReviewFilter;
  /** Only for a rejection. */
  reason?: string;
};

function requestDecision({ decision, record, filter, reason }: Decided) {
  const { memberKey } = record;
  const { uiState, uiDistrict } = areaQuery(filter);
  const path = { memKey: memberKey, memCode: memberKey };
  switch (decision) {
    case 'check':
      return postAPI(URLS.SUChekURL, { body: { ...record, memKey: memberKey, uiState } });
    case 'reset':
      return patchAPI(URLS.SUResetURL, { path, body: { uiState } });
    case 'reject':
      return patchAPI(URLS.ReviewUpdatedDataURL, {
        path,
        body: {
          approved: false,
          rejected: true,
          rejectedReason: reason,
          uiState,
          uiDistrict,
        },
      });
    case 'approve':
      return patchAPI(URLS.ReviewUpdatedDataURL, {
        path,
        body: { ...record, approved: true, rejected: false, uiState, uiDistrict },
      });
  }
}

/**
 * The current version of a record. It comes from the same endpoint as the list, since the reviewer
 * has the right to that one. If it has left the list, only its status is known.
 */
async function fetchNow({ seen, filter }: Decided, signal: AbortSignal) {
  const { state, district, reviewStatus, mismatchRecords, found } = filter;
  const serialNumber = String(seen.memberKey);
  const findListed = async (mismatches?: boolean) => {
    const only = { state, district, reviewStatus, serialNumber, mismatchRecords: mismatches };
    const query = listQueries['Update Data'](only, 1);
    const rows = found
      ? await fetchUpdatesOf(serialNumber, signal)
      : await getRows<MemberUnderReview>(URLS.reviewUpdatedDataURL, { query, signal });
    return rows.find(({ memberKey }) => String(memberKey) === serialNumber);
  };
  // A record whose name was corrected is no longer listed as a mismatch.
  const now = (await findListed(mismatchRecords)) ?? (mismatchRecords && (await findListed()));
  if (now) return now;
  const member = await findMember(serialNumber, signal);
  const recordStatus = Number(member?.recordStatus);
  if (!recordStatus) throw new Error(SOMETHING_WENT_WRONG);
  const isSame = recordStatus === Number(seen.recordStatus);
  return isSame ? seen : { ...seen, recordStatus, isDisabled: true };
}

/** The service's message after a decision, and what the record's card shows from now on. */
type Answer = { message: string; changes: Partial<MemberUnderReview> };

/**
 * Decides on a record with optimistic locking: if a colleague has changed it since the reviewer saw
 * it, nothing is sent, and `onChanged` gets the current version.
 */
export function useDecision(onChanged: (now: MemberUnderReview) => void) {
  const statusText = useStatusText();
  const reviewOf = ({ recordStatus }: MemberUnderReview, { seen }: Decided) =>
    recordStatus === seen.recordStatus
      ? null
      : ['This record has been reviewed', statusText(recordStatus)].filter(Boolean).join(': ');
  return idempotentWrite({
    keyOf: ({ seen }) => `review of ${seen.memberKey}`,
    check: async (decided, signal) => {
      const now = await fetchNow(decided, signal);
      if (isSameVersion(now, decided.seen)) return;
      onChanged(now);
      const message = reviewOf(now, decided) ?? 'This record was changed meanwhile';
      throw conflict(`${message}. Nothing was sent.`);
    },
    send: async (decided: Decided): Promise<Answer> => {
      const message = messageOf(await requestDecision(decided));
      return { message, changes: { outcome: decisions[decided.decision].outcome } };
    },
    look: async (decided, _sent, signal) => {
      const now = await fetchNow(decided, signal);
      const message = reviewOf(now, decided);
      // Show the real status: an earlier try or a colleague may have decided otherwise than the
      // button pressed last.
      return message ? { message, changes: { recordStatus: now.recordStatus } } : NOT_ARRIVED;
    },
    typed: ({ decision, record, reason }) => [decision, record, reason],
  });
}

/** Who belongs to the family of an updated record. */
export const fetchFamilyMembers = async (fc: string, signal: AbortSignal): Promise<Family> => ({
  members: (await fetchFamilyCodeMembers(fc, signal)).map((member) => ({
    name: nameOf(member),
    lastOffering: member.mem_last_transaction_date,
  })),
});
