import { rowsOf } from '@/api/answers';
import { getData } from '@/api/client';
import type { QueryParams } from '@/api/request-url';
import { URLS } from '@/api/urls';
import { compactObject } from '@/common/form';

type Found<Row> =
  { members?: Row[]; hasMore?: boolean; info?: { disclaimer?: string }[] } | Row[] | undefined;

/** One page of defaulters. The `viewType` in the query names the list. */
export async function fetchDefaulters<Row>(
  pageNo: number,
  query: QueryParams,
  signal: AbortSignal,
) {
  const request = { path: { pageNo }, query: compactObject(query), signal };
  const found = await getData<Found<Row>>(URLS.defaulterListURL, request);
  const { members, hasMore, info } = Array.isArray(found) ? { members: found } : (found ?? {});
  return { rows: rowsOf<Row>(members), hasMore, info };
}

/** The `viewType` for the defaulters whom the user has reached. */
export const REACHED_VIEW = 'myList';

type Place = { uiState?: string | null; uiDistrict?: string | null };

/** Whether the service lists a member among those whom the user has reached. */
export async function isInReachedList(serial: string | number, place: Place, signal: AbortSignal) {
  type Reached = { mem_key?: string | number | null };
  const query = { ...place, m: serial, viewType: REACHED_VIEW };
  const { rows } = await fetchDefaulters<Reached>(1, query, signal);
  return rows.some(({ mem_key }) => String(mem_key) === String(serial));
}
