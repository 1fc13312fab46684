import { useQuery } from '@tanstack/react-query';

import { getData, getRows, postAPI, postData, putAPI } from '@/api/client';
import { queryClient } from '@/api/query-client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { removeKeysFromObject } from '@/common/form';
import { PermissionsMapper } from '@/common/permission-names';
import { normalizeWithKeyMap } from '@/common/text';
import { configValue } from '@/session/config-values';
import type { ConfigEntry, UserInfo } from '@/session/records';
import { createFormData } from '@/shared-views/documents/form-data';

import { isSamePerson, type EntryMode, type EntryRecord, type Registered } from './entry/records';
import { draftKeys, type Draft, type KXEntryRecord } from './kx-entry/records';
import {
  queryOf,
  type OblateCounts,
  type OblateFilter,
  type OblateRegisterRecord,
} from './register/records';
import type { MemberPhilDetails, MemberQuery, SPEntryRecord } from './sp-entry/records';

/** The register's own counts; those of the ritwik's activity count before them, where it has any. */
export function useOblateCounts(user: UserInfo | null) {
  const counts = useQuery({
    queryKey: ['oblateCounts', user?.family_code],
    queryFn: async ({ signal }) => {
      const body = {
        RitwikName: `${user!.first_name} ${user!.last_name}`,
        RitwikCode: user!.family_code,
        pageNo: 1,
      };
      return (
        (await postData<OblateCounts | undefined>(URLS.getOblateCount, { body, signal })) ?? {}
      );
    },
    enabled: user !== null,
  });
  const activity = useQuery({
    queryKey: ['oblateActivity', user?.family_code],
    queryFn: async ({ signal }) => {
      const query = { fromDate: '', toDate: '' };
      return (await getRows<OblateCounts>(URLS.getDateRangeOblet, { query, signal }))[0] ?? {};
    },
    enabled: counts.isSuccess,
  });
  return { counts: counts.data, activity: activity.data, loading: counts.isLoading };
}

const PAGE_SIZE = 200;

/** Whose register it is goes with every query of it. */
export type RegisterQuery = OblateFilter & { ritwikCode: UserInfo['family_code'] };

const bodyOf = ({ ritwikCode, ...filter }: RegisterQuery) => ({ ritwikCode, ...queryOf(filter) });

export const useOblates = (applied: Applied<RegisterQuery> | null) =>
  usePagedList({
    name: 'oblates',
    applied,
    pageSize: PAGE_SIZE,
    load: async (query, page, signal) => {
      const body = { ...bodyOf(query), page, pageSize: PAGE_SIZE };
      return (
        (await postData<OblateRegisterRecord[] | undefined>(URLS.getOblateDataList, {
          body,
          signal,
        })) ?? []
      );
    },
  });

const MOST_EXPORTED = 50_000;

/** All oblates of a query, for the PDF. */
export const fetchAllOblates = async (query: RegisterQuery) =>
  (await postData<OblateRegisterRecord[] | undefined>(URLS.getOblateDataList, {
    // Here the page has another name.
    body: { ...bodyOf(query), pageNo: 1, pageSize: MOST_EXPORTED },
  })) ?? [];

async function fetchDrafts(signal?: AbortSignal) {
  const rows = await getRows<Record<string, unknown>>(URLS.fetchDraftOblate, { signal });
  return rows.map((row) => normalizeWithKeyMap(row, draftKeys) as KXEntryRecord as Draft);
}

/**
 * The user's paper forms whose pages are still to come, or only the one with this serial number.
 * Asked for anew each time the screen comes to the front.
 */
export const useDrafts = (inFront: boolean, serial?: string | number) =>
  useQuery({
    queryKey: ['drafts', serial],
    enabled: inFront,
    staleTime: 0,
    queryFn: async ({ signal }) => {
      const drafts = await fetchDrafts(signal);
      return drafts.filter(({ SLNo }) => serial === undefined || SLNo === String(serial));
    },
  });

/** Why no further entry may begin: too many drafts wait for their pages. Null when one may. */
export async function draftRefusal(settings: ConfigEntry[]): Promise<string | null> {
  const drafts = await fetchDrafts();
  const most = configValue(settings, PermissionsMapper.ALLOWED_DRAFTS);
  const isFull = drafts.length >= parseInt(String(most), 10);
  return isFull ? `Draft limit (${most}) reached. Please clear some drafts to continue.` : null;
}

/** What only the form needs. */
const particulars = (data: KXEntryRecord) => removeKeysFromObject(data, ['SLNo']);

/** The register shows at once what an entry adds to it or corrects. */
async function entered(sending: Promise<Registered>) {
  const answer = await sending;
  queryClient.invalidateQueries({ queryKey: ['oblates'] });
  queryClient.invalidateQueries({ queryKey: ['oblateCounts'] });
  return answer;
}

/** Files the particulars of a paper form, which then has a serial number to be written on it. */
export async function registerPaperForm(data: KXEntryRecord): Promise<Draft | null> {
  const body = createFormData(particulars(data));
  const serial = (await entered(postAPI(URLS.addOblateOffline, { body })))?.data?.mem_key;
  return serial ? { ...data, SLNo: String(serial) } : null;
}

export const findDraft = async (data: KXEntryRecord) =>
  (await fetchDrafts()).find((draft) => isSamePerson(draft, data)) ?? null;

/** Registers a new initiate. */
export const registerOblate = (data: KXEntryRecord) =>
  entered(postAPI(URLS.addOblateOnline, { body: createFormData(particulars(data)) }));

/** The names that the user's own entries have in his work history. */
const historyKeys = {
  fn: 'devoteeFirstName',
  ln: 'devoteeLastName',
  gfn: 'guardianFirstName',
  gln: 'guardianLastName',
  mob: 'mobile',
} as const satisfies Record<string, keyof EntryRecord>;

/** The answer to an entry that the service has already, or null. */
async function findEntered(url: string, data: EntryRecord): Promise<Registered | null> {
  const rows = await getRows<{ sn?: string | number }>(url, {
    query: { pageNo: 1, pageSize: 100 },
  });
  const row = rows.find((one) => isSamePerson(normalizeWithKeyMap(one, historyKeys), data));
  return row ? { message: 'This entry had already arrived', data: { mem_key: row.sn } } : null;
}

export const findOblate = (data: KXEntryRecord) => findEntered(URLS.getOblateHistory, data);

/** Sends the pages of a paper form, and what else has changed since its particulars were filed. */
export const sendPages = (SLNo: string, changes: KXEntryRecord) =>
  entered(
    putAPI(URLS.updateOblate, {
      path: { serialNumber: SLNo },
      body: createFormData(particulars(changes)),
    }),
  );

/** A member's own record, and what the offerings know of him. */
export const fetchMember = (asked: MemberQuery, signal: AbortSignal) =>
  getData<MemberPhilDetails | undefined>(URLS.MEM_PHIL_DETAILS, { query: asked, signal });

const spAddresses = { online: URLS.addSpOnline, offline: URLS.addSpOffline };

export const registerSP = (mode: EntryMode, data: SPEntryRecord) =>
  postAPI<Registered>(spAddresses[mode], { body: createFormData({ ...data, mode }) });

export const findSP = (_: EntryMode, data: SPEntryRecord) => findEntered(URLS.getSpHistory, data);
