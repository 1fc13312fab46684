import { messageOf } from '@/api/answers';
import { getRows, patchAPI, postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { allCapsToTitleCase } from '@/common/text';
import type { Area } from '@/shared-views/areas/records';
import { familyMembers } from '@/shared-views/family/family-members';
import { placeText, type PeopleList } from '@/shared-views/people/lists';

import { areaQuery, listQueries, type Family, type ReviewFilter } from '../records';
import type { Decision, MemberUnderReview, UpdateTrailEntry } from './records';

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

/** Who belongs to the family of an updated record. */
export const fetchFamilyMembers = async (fc: string, signal: AbortSignal): Promise<Family> => ({
  members: (await familyMembers(fc, signal)).map((member) => ({
    name: `${member.mem_name} ${member.mem_surname}`,
    lastOffering: member.mem_last_transaction_date,
  })),
});
