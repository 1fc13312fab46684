import { getData } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';

import { boardOf, effortQuery, type EffortFilter, type LeaderBoard } from './records';

/** What the users of a level have done; with `userId`, what that user did day by day. */
export const useEfforts = (applied: Applied<EffortFilter>, userId?: string | number) =>
  usePagedList({
    name: `efforts ${userId}`,
    applied,
    load: async (filter, pageNo, signal) => {
      const query = { ...effortQuery(filter), pageNo, userId };
      const url = URLS.UsereffortsLeaderBoardURL;
      return boardOf(await getData<LeaderBoard | undefined>(url, { query, signal }));
    },
  });
