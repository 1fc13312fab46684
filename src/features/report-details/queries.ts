import { getRows } from '@/api/client';
import type { QueryParams } from '@/api/request-url';
import { usePagedList } from '@/api/use-paged-list';

const asked = (query: QueryParams) => ({ query, turn: 0 });

/** The rows behind a figure, without pagination. */
export const useWhole = <Row>(url: string, query: QueryParams) =>
  usePagedList({
    name: url,
    applied: asked(query),
    pageSize: Infinity,
    load: (figure, _page, signal) => getRows<Row>(url, { query: figure, signal }),
  });

/**
 * The rows behind a figure, with pagination. Without a `pageSize` pages are loaded until one is
 * empty.
 */
export const usePages = <Row>(url: string, query: QueryParams, pageSize?: number) =>
  usePagedList({
    name: url,
    applied: asked(query),
    pageSize,
    load: (figure, pageNo, signal) => getRows<Row>(url, { query: { ...figure, pageNo }, signal }),
  });
