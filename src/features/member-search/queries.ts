import { dataOf, type Answer } from '@/api/answers';
import { getAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import { usePagedList, type Applied } from '@/api/use-paged-list';

import type { MemberSearchHit } from './records';

type Found = Answer<{ memberList?: MemberSearchHit[] } | undefined>;

const hitsOf = (answer: Found | undefined) => dataOf(answer)?.memberList ?? [];

/** Members whose serial number or name matches one text. */
export const useGlobalSearch = (applied: Applied<string> | null) =>
  usePagedList({
    name: 'globalSearch',
    applied,
    load: async (searchString, pageNo, signal) =>
      hitsOf(
        await getAPI<Found>(URLS.globalSearchURL, { searchString, pageNo, pageSize: '50' }, null, {
          signal,
        }),
      ),
  });
