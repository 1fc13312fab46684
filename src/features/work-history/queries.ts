import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { compactObject } from '@/common/form';
import { trimmed } from '@/common/text';
import type { MergeHistoryRecord } from '@/shared-views/members/merge-card';

import type { HistoryFilter, MemberUpdateRow, ReviewHistoryRow } from './records';

/** The worker's own corrections in one state; without a choice, in his own. */
export const useUpdates = (applied: Applied<HistoryFilter>, ownState?: string) =>
  usePagedList({
    name: 'updates',
    applied,
    load: ({ state = ownState, status, name, address }, pageNo, signal) => {
      const recordStatus = status?.toLowerCase() ?? 'all';
      const url = status ? URLS.getFWWorkerRejectedHistory : URLS.getFWWorkHistory;
      const query = compactObject({
        pageNo,
        state,
        recordStatus,
        ...trimmed({ name, address }),
      });
      return getRows<MemberUpdateRow>(url, { query, signal });
    },
  });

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
  });

/** What reviewers have decided: those of the districts, or those who decide last. */
export const useReviews = (type: 'initial' | 'final', applied: Applied<HistoryFilter>) =>
  usePagedList({
    name: `${type} reviews`,
    applied,
    load: ({ state, district, status = '', serial = '' }, pageNo, signal) =>
      getRows<ReviewHistoryRow>(URLS.getDistrictAndFinalReviewURL, {
        path: { type },
        // Their names are joined: "DAApproved".
        query: { pageNo, serialNo: serial, reviewStatus: status.replace(' ', ''), state, district },
        signal,
      }),
  });
