import { useState } from 'react';

import { failureText } from '@/api/failures';
import { useLookup } from '@/api/use-lookup';

export type PageAsked<Query> = { query: Query; size: number; page: number };

type Load<Row, Query> = (asked: PageAsked<Query>, signal: AbortSignal) => Promise<Row[]>;

export const PAGE_SIZES = [20, 30, 50, 100];

const nothingToAdd = () => {};

/**
 * Pagination with a cache: each page is loaded once. Nothing is loaded before `start`, which clears
 * the cache for a new query.
 */
export function usePageCache<Row, Query>(load: Load<Row, Query>) {
  const [asked, setAsked] = useState<{ query?: Query; size: number }>({ size: PAGE_SIZES[0] });
  const { query, size } = asked;
  /** The cached pages, from the first one on. */
  const [pages, setPages] = useState<Row[][]>([]);
  const [page, setPage] = useState(1);
  const [failure, setFailure] = useState<string | null>(null);
  const { run, drop, busy } = useLookup(
    (one: PageAsked<Query>, signal) =>
      load(one, signal).catch((error) => {
        if (!signal.aborted) setFailure(failureText(error));
        throw error;
      }),
    (rows, { page: number }) => {
      setPages((before) => [...before.slice(0, number - 1), rows]);
      setPage(number);
    },
  );
  const rows = pages[page - 1] ?? [];

  function start(next: Query, nextSize = size) {
    setAsked({ query: next, size: nextSize });
    setPages([]);
    setPage(1);
    run({ query: next, size: nextSize, page: 1 });
  }

  /** Shows a cached page, and drops a request in flight for another one. */
  function goTo(number: number) {
    drop();
    setPage(number);
  }

  function goNext() {
    if (page < pages.length) goTo(page + 1);
    else if (query !== undefined) run({ query, size, page: page + 1 });
  }

  const retry = () => query !== undefined && start(query);
  return {
    /** The query of the cached pages. */
    query,
    start,
    /** For a `PaginationWithPageSize`. */
    pager: {
      page,
      size,
      pages: Math.max(1, pages.length),
      /** A full page may be followed by another one. */
      hasNext: rows.length === size,
      goTo,
      goNext,
    },
    /** For a `PagedList`. */
    list: {
      rows: busy ? [] : rows,
      hasMore: false,
      loading: busy,
      loadingMore: false,
      refreshing: false,
      answered: pages.length > 0,
      failure: busy || pages.length ? null : failure,
      refresh: retry,
      retry,
      loadMore: nothingToAdd,
    },
    hasRows: rows.length > 0,
  };
}

export type Pager = ReturnType<typeof usePageCache>['pager'];
