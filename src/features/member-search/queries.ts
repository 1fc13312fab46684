import { rowsOf } from '@/api/answers';
import { getData, postData } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { nameOrNumber } from '@/common/input';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import type { MemberDetails } from '@/shared-views/members/records';

import type { Criteria, MemberSearchHit, NameQuery } from './records';

/** Without a match `memberList` may be a text. */
type Found = { memberList?: MemberSearchHit[] | string } | undefined;

const hitsIn = (found: Found) => rowsOf<MemberSearchHit>(found?.memberList);

const searchFor = async (url: string, body: object, signal: AbortSignal) =>
  hitsIn(await postData<Found>(url, { body, onlyReads: true, signal }));

/** Members whose serial number or name matches one text. */
export const useGlobalSearch = (applied: Applied<string> | null, pageSize: number) =>
  usePagedList({
    name: 'globalSearch',
    applied,
    load: async (searchString, pageNo, signal) => {
      const path = { searchString: nameOrNumber(searchString), pageNo, pageSize };
      const found = await getData<Found>(URLS.globalSearchURL, { path, signal });
      if (!found?.memberList) throw new Error(SOMETHING_WENT_WRONG);
      return hitsIn(found);
    },
    idOf: ({ mk }) => mk,
    complete: true,
  });

const CRITERIA_PAGE = 200;

const filled = (criteria: Criteria) =>
  Object.fromEntries(Object.entries(criteria).filter(([, value]) => value));

/** Members that meet every given criterion. */
export const useKeywordSearch = (applied: Applied<Criteria> | null) =>
  usePagedList({
    name: 'keywordSearch',
    applied,
    load: (criteria, pageNo, signal) =>
      searchFor(
        URLS.keywordSearchURL,
        { ...filled(criteria), pageSize: String(CRITERIA_PAGE), pageNo },
        signal,
      ),
    pageSize: CRITERIA_PAGE,
    idOf: ({ mk }) => mk,
    meta: { simple: true },
  });

/** Members by their own and their guardians' names. The service gives one page only. */
export const useNameSearch = (applied: Applied<NameQuery> | null) =>
  usePagedList({
    name: 'nameSearch',
    applied,
    load: ({ sType, ...names }, pageNo, signal) =>
      searchFor(URLS.nameSearchURL, { ...names, offSet: 100, pageNo, sType }, signal),
    pageSize: Infinity,
    meta: { simple: true },
  });

/** The number in full; the service is told that the user has agreed to the privacy notice. */
export const fetchContactNumber = ({ memberKey }: MemberDetails, signal: AbortSignal) =>
  getData<string>(URLS.viewActiveMobileNumber, {
    query: { agreed_tnc: true, memKey: memberKey },
    signal,
  });
