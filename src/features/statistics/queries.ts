import { useQuery } from '@tanstack/react-query';

import { getData, getRows, postData } from '@/api/client';
import type { QueryParams } from '@/api/request-url';
import { URLS } from '@/api/urls';
import { usePagedList } from '@/api/use-paged-list';
import type { Scope } from '@/shared-views/areas/trail-to';
import type { ReportCardRecord, ReportCardText } from '@/shared-views/exports/report-card';

import type { RitwikReportDetail, RitwikReportPeriod } from './ritwik-report/records';

type ReportRequest = { url: string; query: QueryParams; at: Scope };

/** The service sends a single record without an array. */
const listOf = <Row extends object>(answer: unknown) =>
  [answer as Row | Row[]].flat().filter((row) => row !== null && typeof row === 'object') as Row[];

/** The figures of one area. They aren't paginated. */
export const useReportRows = (
  tab: string,
  request: ReportRequest | undefined,
  rowsOf: (answer: object[]) => object[],
) =>
  usePagedList({
    name: tab,
    applied: request ? { query: request, turn: 0 } : null,
    load: async ({ url, query }, _page, signal) =>
      rowsOf(listOf(await getData<unknown>(url, { query, signal }))),
    pageSize: Infinity,
  });

/** The roles by which user logins can be filtered. Loaded lazily, when their field opens. */
export const useAccessibleRoles = () =>
  useQuery({
    queryKey: ['accessibleRoles'],
    queryFn: ({ signal }) => getRows<string>(URLS.accessibleRoles, { signal }),
    enabled: false,
    gcTime: Infinity,
  });

type Count = number | string | null;

type OwnUpdates = {
  totalUpdated?: Count;
  totalDARejected?: Count;
  totalSURejected?: Count;
  totalApproved?: Count;
  pendingReview?: Count;
};

/** How many entries a worker has taken in, online and offline. */
type EntryCount = { onlineAdded?: Count; offlineAdded?: Count };

/** The user's own figures. Entries are only counted for users who may take them in. */
export const useOwnStats = (counts: { kx: boolean; sp: boolean }) =>
  useQuery({
    queryKey: ['ownStats', counts],
    queryFn: async ({ signal }) => {
      const first = async <Row>(url: string) => (await getRows<Row>(url, { signal }))[0];
      const [updates, kx, sp] = await Promise.all([
        first<OwnUpdates>(URLS.getMyStatsURL),
        counts.kx ? first<EntryCount>(URLS.getOblateHistoryCount) : undefined,
        counts.sp ? first<EntryCount>(URLS.getSpHistoryCount) : undefined,
      ]);
      return { ...updates, kx, sp };
    },
  });

/** What became of the members that a worker has initiated. */
export const fetchOblationReport = async (ritwikCode: string, signal: AbortSignal) =>
  listOf<ReportCardRecord>(
    await postData(URLS.FetchWokersOblationReportURL, {
      body: { ritwikCodes: [{ rc: ritwikCode }] },
      onlyReads: true,
      signal,
    }),
  );

export type Language = { langCode: string; langName: string };

/** The languages of the certificate on a report card. */
export const useLanguages = (enabled: boolean) =>
  useQuery({
    queryKey: ['certificateLanguages'],
    queryFn: ({ signal }) => getRows<Language>(URLS.FetchLanguagesURL, { signal }),
    enabled,
  });

export const fetchCertificate = async ({ langCode }: Language) => {
  const query = { langCode };
  const texts = await getData<ReportCardText[] | undefined>(URLS.FetchDescriptionByLanURL, {
    query,
  });
  if (!texts?.[0]) throw new Error('There is no certificate in this language');
  return texts[0];
};

/** What a family's members have sent in, by financial year; `info` is false if no data came. */
export async function fetchRitwikReport(fc: string, signal: AbortSignal) {
  const answer = await getData<unknown>(URLS.ritwikReport, { query: { fc }, signal });
  const rows = listOf<RitwikReportPeriod>(answer).map((period) => ({
    ...period,
    details: listOf<RitwikReportDetail>(period.details),
  }));
  return { rows, info: Boolean(answer) };
}

export type Phase2Wishlist = { id: number; title?: string | null; item_count?: number };

type Phase2WishlistMember = {
  fc?: string | null;
  serialNo?: string | number | null;
  mNm?: string | null;
  contact?: string | null;
  rNm?: string | null;
  livDate?: string | null;
  pin?: string | number | null;
  addr?: string | null;
};

/** A worker, and the state in which his phil records are. */
export type PhilWorker = { user_id: number | string; uiState?: string };

async function fetchPhilLists<Row>(
  { user_id, uiState }: PhilWorker,
  signal: AbortSignal | undefined,
  wid?: number,
) {
  const path = { userId: user_id };
  const rows = await getData<Row[]>(URLS.Phase2WishlistURL, {
    path,
    query: { uiState, wid },
    signal,
  });
  if (!Array.isArray(rows)) throw new Error('The wishlist could not be read');
  return rows;
}

/** The lists into which a worker has gathered his phil records. */
export const fetchPhase2Wishlists = (worker: PhilWorker, signal: AbortSignal) =>
  fetchPhilLists<Phase2Wishlist>(worker, signal);

export const fetchPhase2Members = (worker: PhilWorker, { id }: Phase2Wishlist) =>
  fetchPhilLists<Phase2WishlistMember>(worker, undefined, id);
