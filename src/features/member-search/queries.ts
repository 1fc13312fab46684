import { useQuery } from '@tanstack/react-query';

import { dataOf, type Answer } from '@/api/answers';
import { getAPI, postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import { usePagedList, type Applied } from '@/api/use-paged-list';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import type { FamilyUpdateStatus, MemberDetails } from '@/shared-views/members/records';

import type { Criteria, MemberSearchHit, NameQuery } from './records';

type Found<Row = MemberSearchHit> = Answer<{ memberList?: Row[] } | undefined>;

const rowsOf = <Row>(answer: Found<Row> | undefined) => dataOf(answer)?.memberList;

const searchFor = async <Row = MemberSearchHit>(url: string, body: object, signal: AbortSignal) =>
  rowsOf(await postAPI<Found<Row>>(url, body, null, null, { signal })) ?? [];

/** Members whose serial number or name matches one text. */
export const useGlobalSearch = (applied: Applied<string> | null) =>
  usePagedList({
    name: 'globalSearch',
    applied,
    load: async (searchString, pageNo, signal) => {
      const page = { searchString, pageNo, pageSize: '50' };
      const rows = rowsOf(await getAPI<Found>(URLS.globalSearchURL, page, null, { signal }));
      if (!rows) throw new Error(SOMETHING_WENT_WRONG);
      return rows;
    },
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

/** The members of a family, each with the state of the record's update. */
export const fetchFamily = (familyCode: string, signal: AbortSignal) =>
  searchFor<FamilyUpdateStatus>(URLS.areYouUpdatedURL, { familyCode }, signal);

/** The number in full; the service is told that the user has agreed to the privacy notice. */
export const fetchContactNumber = async ({ memberKey }: MemberDetails, signal: AbortSignal) =>
  dataOf(
    await getAPI<Answer<string>>(
      URLS.viewActiveMobileNumber,
      null,
      { agreed_tnc: true, memKey: memberKey },
      { signal },
    ),
  );

/** A short list of places, kept until sign-out. Districts wait for their state. */
const usePlaces = <Row>(
  url: string,
  stateName: string | null | undefined,
  nameOf: (row: Row) => string,
) =>
  useQuery({
    queryKey: ['searchedPlaces', url, stateName],
    queryFn: async ({ signal }) => {
      const answer = await getAPI<Answer<Row[]>>(url, { stateName }, null, { signal });
      return dataOf(answer).map(nameOf);
    },
    enabled: stateName !== undefined,
    gcTime: Infinity,
    meta: { silent: true },
  });

export const useStates = () =>
  usePlaces(URLS.getStatesURL, null, ({ stateName }: { stateName: string }) => stateName);

export const useDistricts = (stateName: string | undefined) =>
  usePlaces(
    URLS.getDistrictsURL,
    stateName,
    ({ district_name }: { district_name: string }) => district_name,
  );
