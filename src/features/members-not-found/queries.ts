import { useQuery } from '@tanstack/react-query';

import { messageOf } from '@/api/answers';
import { deleteAPI, getData, getRows, patchAPI, postAPI, putAPI } from '@/api/client';
import { ARRIVED, idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { cachedQuery, CacheNS } from '@/api/query-client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { conflict } from '@/api/write-checks';
import { filterOutNullValues } from '@/common/form';
import type { Area } from '@/shared-views/areas/records';

import {
  allNames,
  hasSerial,
  isFilingOf,
  isOpen,
  isUpdatedByOther,
  saysTheSame,
  toBody,
  type KXNFForm,
  type KXNFListFilter,
  type KXNFOtherUser,
  type KXNFRecord,
} from './records';

/** Whose filings are asked for: the user's own, or those of the workers of an area. */
export type FilingsQuery = KXNFListFilter & {
  of: 'my' | 'others';
  /** Nobody has searched since the tab was opened. */
  isFirst: boolean;
};

/** The first page of a newly opened tab is asked for without the filter, all others with it. */
function asked(filter: FilingsQuery, pageNo: number) {
  const { of, home, workersOf, worker, filterBy, familyCode, isFirst } = filter;
  const isOthers = of === 'others';
  const workers = { uiState: workersOf?.state, uiDistrict: workersOf?.district };
  if (isFirst && pageNo === 1) return isOthers ? workers : {};
  return {
    ...filterOutNullValues({
      kxnfState: home.state,
      kxnfDistrict: home.district,
      ...(isOthers ? workers : { uiState: '', uiDistrict: '' }),
      filterBy,
      familyCode,
    }),
    userId: isOthers ? worker?.userId : undefined,
  };
}

export const useFilings = (applied: Applied<FilingsQuery> | null) =>
  usePagedList({
    name: 'filings',
    applied,
    load: async (query, pageNo, signal) => {
      const rows = await getRows<KXNFRecord>(URLS.fetchMyAndOthersKXNFList, {
        path: { fetchType: query.of },
        query: { ...asked(query, pageNo), pageNo },
        signal,
      });
      return rows.map((row) => ({ ...row, memKey: hasSerial(row) ? row.memKey : null }));
    },
    idOf: ({ id }) => id,
    meta: { simple: true },
  });

type StatusLabel = { id: number; label: string };

const statusLabels = cachedQuery(CacheNS.FILING_STATUSES, {}, () =>
  getRows<StatusLabel>(URLS.KXNFStatusFetchURL),
);

/** The service's word for the status of a filing. */
export const useFilingStatus = ({ status }: KXNFRecord) =>
  useQuery(statusLabels).data?.find(({ id }) => id === status)?.label;

/** The workers of a district whose filings can be listed. */
export const useOtherWorkers = ({ state, district }: Area) =>
  useQuery({
    queryKey: ['otherWorkers', state, district],
    queryFn: ({ signal }) =>
      getRows<KXNFOtherUser>(URLS.fetchAllUsersKXNFList, {
        query: { uiState: state, uiDistrict: district },
        signal,
      }),
    enabled: Boolean(state && district),
    meta: { simple: true },
  });

/** The worker who has updated the member's record, if it wasn't the one who filed the member. */
export const useUpdatedBy = (filing: KXNFRecord) =>
  useQuery({
    queryKey: ['filingUpdatedBy', filing.id, filing.memKey],
    queryFn: async ({ signal }) => {
      const query = { memKey: filing.memKey };
      const found = await getData<{ fwName?: string } | undefined>(URLS.foundByOtherFWKXNFURL, {
        query,
        signal,
      });
      return found?.fwName ?? null;
    },
    enabled: isUpdatedByOther(filing) && Boolean(filing.memKey),
    meta: { simple: true },
  }).data;

const FILED = 'The member is filed';
const NOT_ALLOWED = 'This member can’t be filed any more';

/** The user's own filings of a family. */
const findFilings = ({ familyCode }: Pick<KXNFForm, 'familyCode'>, signal: AbortSignal) =>
  getRows<KXNFRecord>(URLS.fetchMyAndOthersKXNFList, {
    path: { fetchType: 'my' },
    query: { familyCode, pageNo: 1 },
    signal,
  });

const amendFiling = async (form: KXNFForm, id: number) =>
  messageOf(await putAPI(URLS.fetchKXNFList, { body: toBody(form, id) })) || FILED;

type Filing = {
  form: KXNFForm;
  /** The form as first sent: it keeps the idempotency key stable when names are corrected. */
  first: KXNFForm;
};

const addFiling = idempotentWrite({
  keyOf: ({ first }: Filing) => `filing of ${first.phlMemCode} ${allNames(first)}`,
  // The member's record may have been found since he was picked.
  check: async ({ form }, signal) => {
    if (!form.phlMemCode) return;
    const answer = await fetchFilingPermission(form.phlMemCode, signal);
    if (answer?.isAllowed === false) throw conflict(answer.message || NOT_ALLOWED);
  },
  send: async ({ form }) =>
    messageOf(await postAPI(URLS.fetchKXNFList, { body: toBody(form) })) || FILED,
  look: async ({ form, first }, sent, signal) => {
    const versions = sent.filter((tried) => tried.first === first).map((tried) => tried.form);
    const families = new Set([form, ...versions].map(({ familyCode }) => familyCode));
    const found = await Promise.all(
      [...families].map((familyCode) => findFilings({ familyCode }, signal)),
    );
    const arrived = found.flat().find((row) => isOpen(row) && isFilingOf(row, form, versions));
    if (!arrived) return NOT_ARRIVED;
    // The worker may have edited the form since the try that got through.
    return saysTheSame(arrived, form)
      ? FILED
      : () => amendFiling(form, arrived.id).then(() => FILED);
  },
});

/** Files a member, or amends the filing with this id. */
export const sendFiling = ({ id, ...filing }: Filing & { id?: number }) =>
  id === undefined ? addFiling(filing) : amendFiling(filing.form, id);

export const deleteFiling = idempotentWrite({
  keyOf: ({ id }) => `deletion of filing ${id}`,
  send: async ({ id }: KXNFRecord) =>
    messageOf(await deleteAPI(URLS.fetchKXNFList, { body: { id } })),
  look: async (filing, _sent, signal) => {
    // Without a family code the filing could be on any page of the list.
    if (!filing.familyCode) return NOT_ARRIVED;
    return (await findFilings(filing, signal)).some(({ id }) => id === filing.id)
      ? NOT_ARRIVED
      : ARRIVED;
  },
});

/** Says that the serial number which the service has found is another member's. */
export const disputeSerial = async ({ id }: KXNFRecord, feedback: string) =>
  messageOf(
    await patchAPI(URLS.rejectKXNFItemURL, { body: { feedback, reqId: id, status: 'disputed' } }),
  );

/** Whether a person of a family may be filed; a refusal says why. */
export const fetchFilingPermission = (memberCode: string | number, signal: AbortSignal) =>
  getData<{ isAllowed?: boolean; message?: string } | undefined>(URLS.kxnfStatusMemCheckURL, {
    path: { FCMemcode: memberCode },
    signal,
  });
