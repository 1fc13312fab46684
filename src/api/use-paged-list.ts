import { useInfiniteQuery, type InfiniteData } from '@tanstack/react-query';
import { useState } from 'react';

import { failureText, reportFailure, type FailureMeta } from './failures';
import { queryClient } from './query-client';
import type { Applied } from './use-applied';

type Id = string | number;

const noRows: never[] = [];

/** One page; that it is the last one is settled before rows are taken out of it. */
type Page<Row> = { rows: Row[]; last: boolean };

/** Stands outside the hook, so that the list is a new one only when rows have changed. */
const rowsOf = <Row>({ pages }: InfiniteData<Page<Row>, number>) =>
  pages.flatMap(({ rows }) => rows);

type Options<Row, Query> = {
  /** Tells this list from others that are searched by the same query. */
  name: string;
  /** Nothing is asked for without one. */
  applied: Applied<Query> | null;
  /** Asks for one page, counted from 1. */
  load: (query: Query, page: number, signal: AbortSignal) => Promise<Row[]>;
  /** A page with fewer rows is the last one; without it, only an empty page is. */
  pageSize?: number;
  /** What `patch` and `remove` know a row by. */
  idOf?: (row: Row) => Id | undefined;
  meta?: FailureMeta;
};

/** The rows of a list that the service sends page by page. */
export function usePagedList<Row, Query>(options: Options<Row, Query>) {
  const { name, applied, load, pageSize = 1, idOf, meta } = options;
  const key = [name, applied];
  const [refreshing, setRefreshing] = useState(false);

  async function loadPage(query: Query, page: number, signal: AbortSignal): Promise<Page<Row>> {
    const rows = await load(query, page, signal);
    return { rows, last: rows.length < pageSize };
  }

  const pages = useInfiniteQuery({
    queryKey: key,
    queryFn: ({ pageParam, signal }) => loadPage(applied!.query, pageParam, signal),
    initialPageParam: 1,
    getNextPageParam: ({ last }, _all, page) => (last ? undefined : page + 1),
    select: rowsOf<Row>,
    enabled: applied !== null,
    meta,
  });

  const change = (changed: (rows: Row[]) => Row[]) =>
    queryClient.setQueryData<InfiniteData<Page<Row>, number>>(
      key,
      (data) =>
        data && {
          ...data,
          pages: data.pages.map((page) => ({ ...page, rows: changed(page.rows) })),
        },
    );

  /** Replaces the rows by a fresh first page; a failed refresh leaves them. */
  async function refresh() {
    if (!applied || refreshing) return;
    if (!pages.data) return void pages.refetch();
    setRefreshing(true);
    try {
      await queryClient.cancelQueries({ queryKey: key });
      const first = await loadPage(applied.query, 1, new AbortController().signal);
      queryClient.setQueryData(key, { pages: [first], pageParams: [1] });
    } catch (error) {
      reportFailure(error, meta);
    } finally {
      setRefreshing(false);
    }
  }

  return {
    rows: pages.data ?? noRows,
    /** The first page is on its way. */
    loading: pages.isLoading,
    loadingMore: pages.isFetchingNextPage,
    refreshing,
    /** An answer has come, if an empty one. */
    answered: pages.data !== undefined,
    /** Why the last page didn't come. It can be asked for again. */
    failure: pages.isError ? failureText(pages.error) : null,
    refresh,
    loadMore: () => {
      if (pages.hasNextPage && !pages.isFetching && !refreshing) pages.fetchNextPage();
    },
    /** Asks again for the page that didn't come. */
    retry: () => (pages.data ? pages.fetchNextPage() : pages.refetch()),
    patch: (id: Id, changes: Partial<Row>) =>
      change((rows) => rows.map((row) => (idOf?.(row) === id ? { ...row, ...changes } : row))),
    remove: (id: Id) => change((rows) => rows.filter((row) => idOf?.(row) !== id)),
  };
}

export type PagedRows<Row> = Omit<
  ReturnType<typeof usePagedList<Row, unknown>>,
  'patch' | 'remove'
>;
