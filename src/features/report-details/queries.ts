import { getRows } from '@/api/client';
import type { QueryParams } from '@/api/request-url';
import { usePagedList } from '@/api/use-paged-list';

const asked = (query: QueryParams) => ({ query, turn: 0 });

/** The rows behind a figure, without pagination. */
export const useAllRows = <Row>(url: string, query: QueryParams) =>
  usePagedList({
    name: url,
    applied: asked(query),
    pageSize: Infinity,
    load: (figure, _page, signal) => getRows<Row>(url, { query: figure, signal }),
  });

type Pages<Row> = {
  /** Without it pages are loaded until one is empty. */
  pageSize?: number;
  /** For lists that lose rows meanwhile, as when colleagues correct a member's record. */
  idOf?: (row: Row) => string | number | undefined;
};

/** The rows behind a figure, with pagination. */
export const usePages = <Row>(url: string, query: QueryParams, pages: Pages<Row>) =>
  usePagedList({
    name: url,
    applied: asked(query),
    ...pages,
    load: (figure, pageNo, signal) => getRows<Row>(url, { query: { ...figure, pageNo }, signal }),
  });
