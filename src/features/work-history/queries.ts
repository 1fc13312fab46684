import { rowsOf } from '@/api/answers';
import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { compactObject } from '@/common/form';
import { trimmed } from '@/common/text';
import type { MergeHistoryRecord } from '@/shared-views/members/merge-card';

import {
  idOfUpdate,
  type HistoryFilter,
  type MemberUpdateRow,
  type ReviewHistoryRow,
} from './records';

/** The worker's own corrections in one state: the chosen one, or else his own. */
export const useUpdates = (applied: Applied<HistoryFilter>, ownState?: string) =>
  usePagedList({
    name: 'updates',
    applied,
    load: ({ state = ownState, status, name, address }, pageNo, signal) => {
      const recordStatus = status?.toLowerCase() ?? 'all';
      const url = status ? URLS.getFWWorkerRejectedHistory : URLS.getFWWorkHistory;
      const query = compactObject({ pageNo, state, recordStatus, ...trimmed({ name, address }) });
      return getRows<MemberUpdateRow>(url, { query, signal });
    },
    idOf: idOfUpdate,
  });

/** The serial number and the family codes of a request never change, unlike its status. */
const idOfMerge = ({ serialNo, fcDetails }: MergeHistoryRecord) =>
  [serialNo, ...rowsOf<{ fCode?: string }>(fcDetails).map(({ fCode }) => fCode)].join();

/** The worker's own requests to merge family codes. */
export const useMerges = (applied: Applied<HistoryFilter>) =>
  usePagedList({
    name: 'merges',
    applied,
    load: ({ state, district, status = 'all' }, pageNo, signal) =>
      getRows<MergeHistoryRecord>(URLS.getFCMergeHistory, {
        query: { pageNo, status: status.toLowerCase(), uiState: state, uiDistrict: district },
        signal,
      }),
    idOf: idOfMerge,
  });

/** The decisions of reviewers: the initial ones of the districts, or the final ones. */
export const useReviews = (type: 'initial' | 'final', applied: Applied<HistoryFilter>) =>
  usePagedList({
    name: `${type} reviews`,
    applied,
    load: ({ state, district, status = '', serial = '' }, pageNo, signal) =>
      getRows<ReviewHistoryRow>(URLS.getDistrictAndFinalReviewURL, {
        path: { type },
        // The service writes the statuses without a blank: "DAApproved".
        query: { pageNo, serialNo: serial, reviewStatus: status.replace(' ', ''), state, district },
        signal,
      }),
    // Reviews have no id, but never change: a duplicate is recognised by its whole content.
    idOf: () => undefined,
    // Filtered by status, the list may lose records that are reviewed again.
    complete: !applied.query.status,
  });
