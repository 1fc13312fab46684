import { getRows } from '@/api/client';
import type { QueryParams } from '@/api/request-url';
import { usePagedList } from '@/api/use-paged-list';

const asked = (query: QueryParams) => ({ query, turn: 0 });

/** What is behind a figure, in one answer. */
export const useWhole = <Row>(url: string, query: QueryParams) =>
  usePagedList({
    name: url,
    applied: asked(query),
    pageSize: Infinity,
    load: (figure, _page, signal) => getRows<Row>(url, { query: figure, signal }),
  });

/**
 * The same in pages. Where their size isn't known, all that can be said is that a page with a single
 * row is the last one.
 */
export const usePages = <Row>(url: string, query: QueryParams, pageSize = 2) =>
  usePagedList({
    name: url,
    applied: asked(query),
    pageSize,
    load: (figure, pageNo, signal) => getRows<Row>(url, { query: { ...figure, pageNo }, signal }),
  });
