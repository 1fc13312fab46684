import { useQuery } from '@tanstack/react-query';

import { messageOf, rowsOf, type Answer } from '@/api/answers';
import { getData, getRows, postAPI, postData, putAPI, type Request } from '@/api/client';
import { idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { removeKeysFromObject } from '@/common/form';
import { normalizePhone } from '@/common/input';
import { PermissionsMapper } from '@/common/permission-names';
import { joinNames, normalizeWithKeyMap } from '@/common/text';
import { SOMETHING_WENT_WRONG, TOAST_MS } from '@/common/toast';
import { configValue } from '@/session/config-values';
import type { ConfigEntry, UserInfo } from '@/session/records';
import { createFormData } from '@/shared-views/documents/form-data';

import { saysTheSame, type EntryMode, type Registered } from './entry/records';
import type { Filed } from './entry/use-send-entry';
import { draftKeys, type Draft, type KXEntryRecord } from './kx-entry/records';
import {
  queryOf,
  type OblateCounts,
  type OblateFilter,
  type OblateRegisterRecord,
} from './register/records';
import type { MemberPhilDetails, MemberQuery, SPEntryRecord } from './sp-entry/records';

/** The register's counts, and those of the ritwik's activity, which take precedence if present. */
export function useOblateCounts(user: UserInfo | null) {
  const counts = useQuery({
    queryKey: ['oblateCounts', user?.family_code],
    queryFn: async ({ signal }) => {
      const body = {
        RitwikName: `${user!.first_name} ${user!.last_name}`,
        RitwikCode: user!.family_code,
        pageNo: 1,
      };
      const found = await postData<OblateCounts | undefined>(URLS.getOblateCount, {
        body,
        onlyReads: true,
        signal,
      });
      return found ?? {};
    },
    enabled: user !== null,
    meta: { silentRefetch: true },
  });
  const activity = useQuery({
    queryKey: ['oblateActivity', user?.family_code],
    queryFn: async ({ signal }) => {
      const query = { fromDate: '', toDate: '' };
      return (await getRows<OblateCounts>(URLS.getDateRangeOblet, { query, signal }))[0] ?? {};
    },
    enabled: counts.isSuccess,
    meta: { silentRefetch: true },
  });
  return {
    counts: counts.data,
    activity: activity.data,
    loading: counts.isFetching && !counts.data,
    failed: counts.isError,
    renew: () => {
      counts.refetch();
      if (activity.data) activity.refetch();
    },
  };
}

const PAGE_SIZE = 200;

type Reading = Pick<Request, 'signal' | 'onProgress'>;

/** Every query of the register says whose register it is. */
type RegisterQuery = OblateFilter & { ritwikCode: UserInfo['family_code'] };

const bodyOf = ({ ritwikCode, ...filter }: RegisterQuery) => ({ ritwikCode, ...queryOf(filter) });

async function fetchOblates(query: RegisterQuery, page: object, reading: Reading) {
  const body = { ...bodyOf(query), ...page };
  return rowsOf<OblateRegisterRecord>(
    await postData(URLS.getOblateDataList, { ...reading, body, onlyReads: true }),
  );
}

export const useOblates = (applied: Applied<RegisterQuery> | null) =>
  usePagedList({
    name: 'oblates',
    applied,
    pageSize: PAGE_SIZE,
    load: (query, page, signal) => fetchOblates(query, { page, pageSize: PAGE_SIZE }, { signal }),
    idOf: ({ id, mk }) => id || mk || undefined,
    meta: { toastMs: TOAST_MS.short },
  });

const MOST_EXPORTED = 50_000;

/** All oblates of a query, for the PDF. Here the service expects `pageNo`, not `page`. */
export const fetchAllOblates = (query: RegisterQuery, reading: Reading) =>
  fetchOblates(query, { pageNo: 1, pageSize: MOST_EXPORTED }, reading);

async function fetchDrafts(signal: AbortSignal) {
  const rows = await getRows<Record<string, unknown>>(URLS.fetchDraftOblate, { signal });
  return rows.map((row) => {
    const draft = normalizeWithKeyMap(row, draftKeys) as KXEntryRecord as Draft;
    return { ...draft, mobile: normalizePhone(draft.mobile) };
  });
}

/**
 * The user's paper forms whose pages are still to come, or only the one with this serial number.
 * Refetched each time the screen gets the focus.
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

/** The message when the user has too many drafts to begin another entry, else null. */
export async function draftRefusal(
  settings: ConfigEntry[],
  signal: AbortSignal,
): Promise<string | null> {
  const drafts = await fetchDrafts(signal);
  const most = configValue(settings, PermissionsMapper.ALLOWED_DRAFTS);
  const isFull = drafts.length >= parseInt(String(most), 10);
  return isFull ? `Draft limit (${most}) reached. Please clear some drafts to continue.` : null;
}

type EntryAnswer = Answer<{ mem_key?: string | number } | null>;

async function registered(sending: Promise<unknown>): Promise<Registered> {
  const answer = (await sending) as EntryAnswer | undefined;
  return { message: messageOf(answer), serial: String(answer?.data?.mem_key ?? '') };
}

/** The record without its serial number, which only the form needs. */
const particulars = (data: KXEntryRecord) => removeKeysFromObject(data, ['SLNo']);

/** Files a paper form's particulars, and returns them with the form's new serial number. */
export async function registerPaperForm(data: KXEntryRecord): Promise<Draft> {
  const body = createFormData(particulars(data));
  const { serial } = await registered(postAPI(URLS.addOblateOffline, { body }));
  if (!serial) throw new Error(SOMETHING_WENT_WRONG);
  return { ...data, SLNo: serial };
}

export const registerOblate = (data: KXEntryRecord) =>
  registered(postAPI(URLS.addOblateOnline, { body: createFormData(particulars(data)) }));

/** Replaces a lost response. `isChanged`: later edits of the form have not arrived. */
const arrived = (name: string, serial: string | undefined, isChanged: boolean): Registered => ({
  message: isChanged
    ? `The entry of ${name} had arrived already, as it was sent before`
    : 'The entry has arrived',
  serial,
});

type Pages = { SLNo: string; name: string; changes: KXEntryRecord };

/** Sends the pages of a paper form, and what else has changed since its particulars were filed. */
export const sendPages = idempotentWrite({
  keyOf: ({ SLNo }) => `pages of ${SLNo}`,
  send: ({ SLNo, changes }: Pages) =>
    registered(
      putAPI(URLS.updateOblate, {
        path: { serialNumber: SLNo },
        body: createFormData(particulars(changes)),
      }),
    ),
  look: async ({ SLNo, name, changes }, sent, signal) => {
    const waits = (await fetchDrafts(signal)).some((draft) => draft.SLNo === SLNo);
    return waits ? NOT_ARRIVED : arrived(name, SLNo, !saysTheSame(sent.at(-1)!.changes, changes));
  },
});

const spAddresses = { online: URLS.addSpOnline, offline: URLS.addSpOffline };

export const registerSP = (mode: EntryMode, data: SPEntryRecord) =>
  registered(postAPI(spAddresses[mode], { body: createFormData({ ...data, mode }) }));

export const filedPapers: Filed<Draft, Draft> = { list: fetchDrafts, answerOf: (draft) => draft };

/** The work history's names for the fields of an entry. */
const historyKeys = {
  sn: 'SLNo',
  fn: 'devoteeFirstName',
  ln: 'devoteeLastName',
  gfn: 'guardianFirstName',
  gln: 'guardianLastName',
  mob: 'mobile',
} as const satisfies Record<string, keyof KXEntryRecord>;

const history = (url: string): Filed<KXEntryRecord, Registered> => ({
  list: async (signal) => {
    const rows = await getRows<object>(url, { query: { pageNo: 1, pageSize: 100 }, signal });
    return rows.map((row): KXEntryRecord => normalizeWithKeyMap(row, historyKeys));
  },
  answerOf: ({ SLNo, devoteeFirstName, devoteeLastName }, isChanged) =>
    arrived(joinNames(devoteeFirstName, devoteeLastName), SLNo, isChanged),
});

export const filedOblates = history(URLS.getOblateHistory);
export const filedSPs = history(URLS.getSpHistory);

/** What the KX registry and the phil records hold about a member. */
export const fetchMember = (asked: MemberQuery, signal: AbortSignal) =>
  getData<MemberPhilDetails | undefined>(URLS.MEM_PHIL_DETAILS, { query: asked, signal });
