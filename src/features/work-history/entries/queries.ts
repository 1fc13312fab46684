import { useQuery } from '@tanstack/react-query';

import { getRows } from '@/api/client';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { TOAST_MS } from '@/common/toast';

import type { EntryCount, EntryQuery } from './records';

const PAGE_SIZE = 100;

/** The worker's entries of one kind. */
export const useEntries = <Row extends { id?: number | string }>(
  url: string,
  applied: Applied<EntryQuery> | null,
) =>
  usePagedList({
    name: url,
    applied,
    load: ({ type, filter }, pageNo, signal) => {
      const fullName = filter?.fullName?.trim();
      const query = { ...filter, fullName, type, pageNo, pageSize: PAGE_SIZE };
      return getRows<Row>(url, { query, signal });
    },
    pageSize: PAGE_SIZE,
    idOf: ({ id }) => id,
    complete: true,
    keepRows: true,
    meta: { toastMs: TOAST_MS.short },
  });

/** How many entries the worker has made, whatever the filter. */
export const useEntryCounts = (url: string) =>
  useQuery({
    queryKey: [url],
    queryFn: async ({ signal }) => (await getRows<EntryCount>(url, { signal }))[0] ?? {},
    meta: { silentRefetch: true },
  });
