import { getData, getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';

import {
  idOfMandir,
  type MandirAdvance,
  type MandirBill,
  type MandirCountRow,
  type MandirFilter,
  type MandirRow,
  type MandirWorker,
} from './records';

const queryOf = ({ state, district, year }: MandirFilter) => ({
  uiState: state,
  uiDistrict: district,
  fy: year ?? '',
});

export const useMandirCounts = (applied: Applied<MandirFilter>) =>
  usePagedList({
    name: 'mandirCounts',
    applied,
    load: (filter, _page, signal) => {
      // The first request takes no parameters.
      const query = applied.turn ? queryOf(filter) : undefined;
      return getRows<MandirCountRow>(URLS.fetchEstSettlementStats, { query, signal });
    },
    pageSize: Infinity,
  });

export const useMandirs = (applied: Applied<MandirFilter>) =>
  usePagedList({
    name: 'mandirs',
    applied,
    load: (filter, page, signal) =>
      getRows<MandirRow>(URLS.estSettlement, { query: { ...queryOf(filter), page }, signal }),
    idOf: idOfMandir,
  });

type Asked = { mandir: MandirRow; year?: number };

/** This endpoint spells the parameter `mandircode`, the others `mandirCode`. */
export async function fetchWorkers({ mandir }: Asked, signal: AbortSignal) {
  const query = { mandircode: mandir.scoa_code };
  type Answer = { workers?: MandirWorker[] } | undefined;
  return (await getData<Answer>(URLS.estWorkers, { query, signal }))?.workers ?? [];
}

const paymentsFrom =
  <Row>(url: string) =>
  ({ mandir, year }: Asked, signal: AbortSignal) =>
    getRows<Row>(url, { query: { mandirCode: mandir.scoa_code, fy: year ?? '' }, signal });

export const fetchAdvances = paymentsFrom<MandirAdvance>(URLS.fetchAdvanceDetails);
export const fetchBills = paymentsFrom<MandirBill>(URLS.fetchBillDetails);
