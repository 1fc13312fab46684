import { rowsOf } from '@/api/answers';
import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import { usePagedList } from '@/api/use-paged-list';
import { TOAST_MS } from '@/common/toast';

import type { PanjaCard } from './records';
import type { RenewalStatusRow } from './renewal';

/** More than any worker has. */
const ALL = 200;

const everything = { query: null, turn: 0 };

/** The panjas of the signed-in worker. */
export const usePanjas = () =>
  usePagedList({
    name: 'panjas',
    applied: everything,
    load: (_, page, signal) =>
      getRows<PanjaCard>(URLS.fetchPanjaInfo, {
        query: { page, pageSize: ALL },
        signal,
      }),
    pageSize: Infinity,
    meta: { toastMs: TOAST_MS.short },
  });

/** How far the renewal has come. The service knows the worker by his sign-in. */
export async function fetchRenewal(
  _panja: PanjaCard,
  signal: AbortSignal,
): Promise<RenewalStatusRow[]> {
  const rows = await getRows<RenewalStatusRow>(URLS.fetchPanjaRenewalInfo, { signal });
  return rows.map((row) => ({
    ...row,
    statusCode: Number(row.statusCode),
    renewalProcess: rowsOf(row.renewalProcess),
  }));
}
