import { useQuery } from '@tanstack/react-query';

import { messageOf } from '@/api/answers';
import { deleteAPI, getData, getRows, patchAPI, postAPI, putAPI } from '@/api/client';
import { sentOnce } from '@/api/sent-once';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { compactObject } from '@/common/form';
import type { Area } from '@/shared-views/areas/records';

import {
  hasSerial,
  isUpdatedByOther,
  saysTheSame,
  toBody,
  type KXNFForm,
  type KXNFListFilter,
  type KXNFOtherUser,
  type KXNFRecord,
} from './records';

/** Whose filings are asked for: the user's own, or those of the workers of an area. */
export type FilingsQuery = KXNFListFilter & { of: 'my' | 'others' };

const asked = ({ of, home, workersOf, worker, filterBy, familyCode }: FilingsQuery) => ({
  kxnfState: home.state,
  kxnfDistrict: home.district,
  filterBy,
  familyCode,
  ...(of === 'others' && {
    uiState: workersOf?.state,
    uiDistrict: workersOf?.district,
    userId: worker?.userId,
  }),
});

type StatusLabel = { id: number; label: string };

/** Filings with the words for their statuses. */
export const useFilings = (applied: Applied<FilingsQuery> | null) =>
  usePagedList({
    name: 'filings',
    applied,
    load: async (query, pageNo, signal) => {
      const [rows, labels] = await Promise.all([
        getRows<KXNFRecord>(URLS.fetchMyAndOthersKXNFList, {
          path: { fetchType: query.of },
          query: { ...compactObject(asked(query)), pageNo },
          signal,
        }),
        getRows<StatusLabel>(URLS.KXNFStatusFetchURL, { signal }),
      ]);
      return rows.map((row) => ({
        ...row,
        memKey: hasSerial(row) ? row.memKey : null,
        showStatus: labels.find(({ id }) => id === row.status)?.label,
      }));
    },
    idOf: ({ id }) => id,
    meta: { simple: true },
  });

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
    meta: { silent: true },
  });

/** Who has updated the member's record, where another worker did. */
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
    enabled: isUpdatedByOther(filing),
    meta: { simple: true },
  }).data;

const FILED = 'The member is filed';

/** The answer to a filing that the service has already, word for word, or null. */
async function findFiling(form: KXNFForm) {
  const rows = await getRows<KXNFRecord>(URLS.fetchMyAndOthersKXNFList, {
    path: { fetchType: 'my' },
    query: { familyCode: form.familyCode, pageNo: 1 },
  });
  return rows.some((row) => saysTheSame(row, form)) ? FILED : null;
}

/** Files a member, or amends the filing with this id, which can be done again. */
export const sendFiling = sentOnce({
  keyOf: ({ form, id }) => `filing ${id ?? `of ${form.phlMemCode}`}`,
  send: async ({ form, id }: { form: KXNFForm; id?: number }) => {
    const body = toBody(form, id);
    const answer = await (id === undefined
      ? postAPI(URLS.fetchKXNFList, { body })
      : putAPI(URLS.fetchKXNFList, { body }));
    return messageOf(answer) || FILED;
  },
  look: async ({ form, id }) => (id === undefined ? findFiling(form) : null),
});

export const deleteFiling = async ({ id }: KXNFRecord) =>
  messageOf(await deleteAPI(URLS.fetchKXNFList, { body: { id } }));

/** Says that the serial number which the service has found is another member's. */
export const disputeSerial = async ({ id }: KXNFRecord, feedback: string) =>
  messageOf(
    await patchAPI(URLS.rejectKXNFItemURL, { body: { feedback, reqId: id, status: 'disputed' } }),
  );

/** Whether a person of a family may be filed; a refusal says why. */
export const mayBeFiled = (memberCode: string | number, signal: AbortSignal) =>
  getData<{ isAllowed?: boolean; message?: string } | undefined>(URLS.kxnfStatusMemCheckURL, {
    path: { FCMemcode: memberCode },
    signal,
  });
