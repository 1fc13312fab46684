import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useEffect, useId, useState } from 'react';

import { useLatestCallback } from '@/common/use-latest-callback';

import { isOutcomeUnknown } from './api-error';
import { failureText, type FailureMeta } from './failures';
import { queryClient } from './query-client';
import { inBackground } from './request-slots';
import { keyOf, RowChanges, type Id } from './row-changes';
import type { Applied } from './use-applied';
import { useRefreshOnFocus } from './use-refresh-on-focus';

const noRows: never[] = [];

/**
 * After this many pages without a new row, the list has ended. An endpoint that ignores the page
 * number would otherwise be asked in an endless loop.
 */
const MOST_IN_VAIN = 3;

const RENEWAL_RETRY_MS = 5000;
const LONGEST_PAUSE_MS = 30_000;

/** For responses that hold more than rows. */
export type Page<Row, Info = undefined> = {
  rows: Row[];
  /** Whether it is the last page, where the response says so. */
  last?: boolean;
  /** Whatever else the response holds, such as a note to show: the list returns it as `info`. */
  info?: Info;
};

type List<Row, Info> = Required<Pick<Page<Row>, 'rows' | 'last'>> & {
  info?: Info;
  /** The last page loaded. */
  page: number;
  /** The page size: the number of rows on the first page. */
  size: number;
  /**
   * How many rows were edited or removed here since they were loaded. They may have left the
   * service's list, as a decided record does, and so have moved later rows to earlier pages.
   */
  gone: number;
  /** The first request's number in `RowChanges`. Later edits are reapplied to the rows. */
  since: number;
};

type Options<Row, Query, Info> = {
  /** Distinguishes this list from others on the same screen. */
  name: string;
  /** Null: no request is sent. */
  applied: Applied<Query> | null;
  /** Loads one page, counted from 1. */
  load: (query: Query, page: number, signal: AbortSignal) => Promise<Row[] | Page<Row, Info>>;
  /** A page with fewer rows is the last one. Without `pageSize`, only an empty page is. */
  pageSize?: number;
  /**
   * The row's key. With it, `patch` and `remove` find their row, duplicates are dropped, and no row
   * is skipped because colleagues have removed others.
   */
  idOf?: (row: Row) => Id | undefined;
  /**
   * The list is told of each removal by a colleague, and asks for newer rows itself. So earlier
   * pages are loaded again only after known removals, and no write elsewhere reloads the list.
   */
  live?: boolean;
  /** Nobody removes rows from it, as in a search or a history: earlier pages aren't checked. */
  complete?: boolean;
  /** Keeps the old rows on screen while the next query loads; `refreshing` is true meanwhile. */
  keepRows?: boolean;
  /** False for a list that can't be loaded again in place. */
  renews?: boolean;
  meta?: FailureMeta;
};

/**
 * A paginated list. It renews itself when other screens have written something, and after a long
 * absence. It isn't `useInfiniteQuery`, because that refetches its pages one by one and skips rows
 * that a removal has moved across a page boundary.
 */
export function usePagedList<Row, Query, Info = undefined>(options: Options<Row, Query, Info>) {
  const { name, applied, load, pageSize = 1, idOf, live, complete, keepRows, meta } = options;
  const { renews = !live } = options;
  const [changes] = useState(() => new RowChanges<Row>());
  // `useId`, because the same search on another screen must not share this cache entry.
  const key = [name, useId(), applied];
  const nextKey = [...key, 'next'];

  const listNow = () => queryClient.getQueryData<List<Row, Info>>(key);

  async function loadPage(page: number, signal: AbortSignal) {
    const answer = await load(applied!.query, page, signal);
    const loaded: Page<Row, Info> = Array.isArray(answer) ? { rows: answer } : answer;
    const { length } = loaded.rows;
    return { ...loaded, last: length === 0 || (loaded.last ?? length < pageSize) };
  }

  /**
   * Loads all pages up to `page` in parallel, and reapplies the edits made while they were in
   * flight.
   */
  async function loadTo(page: number, signal: AbortSignal): Promise<List<Row, Info>> {
    const since = changes.begin();
    const numbers = Array.from({ length: page }, (_, index) => index + 1);
    const pages = await Promise.all(numbers.map((number) => loadPage(number, signal)));
    const all = pages.flatMap((one) => one.rows);
    const rows = changes.applyTo(all, since, idOf);
    const gone = changes.editedIn(all, since, idOf);
    return { ...pages[page - 1], rows, page, size: pages[0].rows.length, gone, since };
  }

  /**
   * Appends the next page. Removals may have moved later rows to pages that are already loaded, so
   * some of these are loaded again: as many as the rows removed here would fill, and, since nothing
   * tells what colleagues remove, back to a page that begins with a known row. True if that brought
   * no new row and the list hasn't ended: `onEndReached` fires again only when the list grows.
   */
  async function joinNext(signal: AbortSignal): Promise<boolean> {
    const { rows: loaded, page, size, gone, since } = listNow()!;
    const misses = idOf !== undefined && !live && !complete;
    const again = Math.min(page, Math.max(Math.ceil(gone / size), misses ? 1 : 0));
    // Last page first: a row that a removal moves meanwhile is then on both pages, never on none.
    const numbers = Array.from({ length: again + 1 }, (_, index) => page + 1 - index);
    const pages = await Promise.all(numbers.map((number) => loadPage(number, signal)));
    const known = new Set(loaded.map((row) => keyOf(row, idOf)));
    const beginsKnown = ({ rows: [first] }: { rows: Row[] }) =>
      first && known.has(keyOf(first, idOf));
    while (misses && pages.length <= page && !beginsKnown(pages[pages.length - 1])) {
      pages.push(await loadPage(page + 1 - pages.length, signal));
    }
    const list = listNow();
    if (signal.aborted || !list) return false;
    const told = [...pages].reverse().flatMap((one) => one.rows);
    const joined = changes.applyTo(told, since, idOf);
    // A race: a renewal may have been faster. Its rows are newer than these pages.
    const isRenewed = list.since > since;
    const all = [...list.rows, ...joined, ...(isRenewed ? list.rows : [])];
    const rows = changes.applyTo(all, list.since, idOf);
    const meanwhile = list.gone - (isRenewed ? 0 : gone);
    const last = pages[0].last && !meanwhile;
    queryClient.setQueryData<List<Row, Info>>(key, {
      ...list,
      ...pages[0],
      rows,
      last,
      page: page + 1,
      // A race: the service may have read these pages before the edit or after it. One page more is
      // reloaded next time.
      gone: meanwhile && meanwhile + size,
    });
    return rows.length <= list.rows.length && !last;
  }

  const first = useQuery({
    queryKey: key,
    queryFn: ({ signal }) => loadTo(1, signal),
    enabled: applied !== null,
    placeholderData: keepRows && applied ? keepPreviousData : undefined,
    // Structural sharing compares by index: after a removal, all later rows would be new objects
    // and re-render.
    structuralSharing: false,
    meta,
  });
  const next = useQuery({
    queryKey: nextKey,
    queryFn: async ({ signal }) => {
      for (let inVain = 1; await joinNext(signal); inVain += 1) {
        if (inVain === MOST_IN_VAIN) {
          queryClient.setQueryData<List<Row, Info>>(key, (now) => now && { ...now, last: true });
          break;
        }
      }
      return null;
    },
    enabled: false,
    meta,
  });
  const renewal = useQuery({
    // Under `nextKey`, so that a refresh cancels the renewal, too.
    queryKey: [...nextKey, 'renewal'],
    queryFn: async ({ signal }) => {
      let renewed: List<Row, Info> | undefined;
      // Load again if another page was appended meanwhile.
      for (let list = listNow(); list && list.page !== renewed?.page; list = listNow()) {
        renewed = await loadTo(list.page, inBackground(signal));
      }
      if (renewed) queryClient.setQueryData(key, renewed);
      return null;
    },
    // `refetch` cancels a request in flight only if there is data. Otherwise a second renewal would
    // share the first one's response, which is stale after the newest write.
    initialData: null,
    enabled: false,
    // Keep retrying: a renewal often follows a write whose response was lost, and nothing on screen
    // tells that the rows are stale.
    retry: (_tries, error) => isOutcomeUnknown(error),
    retryDelay: (tries) => Math.min(RENEWAL_RETRY_MS * 2 ** tries, LONGEST_PAUSE_MS),
    meta: { silent: true },
  });

  const list = first.data;
  const rows = list?.rows ?? noRows;

  const loadMore = useLatestCallback(() => {
    const now = listNow();
    if (now && !now.last && !first.isFetching) next.refetch({ cancelRefetch: false });
  });

  /** Loads all remaining pages, for an action on the whole list. */
  const loadAll = useLatestCallback(async (signal: AbortSignal) => {
    for (let now = listNow(); now && !now.last && !signal.aborted; now = listNow()) {
      await next.refetch({ cancelRefetch: false, throwOnError: true });
    }
    return listNow()?.rows ?? [];
  });

  // A list whose rows were all removed can't be scrolled, so it never fires `onEndReached`.
  const usedUp = list !== undefined && !rows.length && !list.last && !next.isError;
  useEffect(() => {
    if (usedUp) loadMore();
  }, [usedUp, list, loadMore]);

  /** Replaces the rows by a fresh first page. A failed refresh keeps them. */
  const refresh = useLatestCallback(() => {
    if (!applied) return;
    queryClient.resetQueries({ queryKey: nextKey });
    first.refetch();
  });

  /** Silently refetches all loaded pages until the service answers. The scroll position stays. */
  const renew = useLatestCallback(() => {
    // A race: the response in flight may be older than the write. `refetch` would reuse it as long
    // as there is no data.
    if (!listNow()) queryClient.resetQueries({ queryKey: key });
    else if (first.isFetching) first.refetch();
    else renewal.refetch();
  });
  useRefreshOnFocus(() => {
    if (renews) renew();
  });

  /** Edits the loaded rows in the cache. Stale responses don't undo it. */
  const change = useLatestCallback((edit: (rows: Row[]) => Row[]) => {
    const now = listNow();
    const before = now?.rows ?? rows;
    const after = edit(before);
    // An edit that touched none of these rows must not re-render them.
    if (after.length === before.length && after.every((row, at) => row === before[at])) return;
    const gone = changes.note(before, after, idOf);
    if (now) queryClient.setQueryData(key, { ...now, rows: after, gone: now.gone + gone });
  });

  const patch = useLatestCallback((id: Id, changed: Partial<Row>) =>
    change((all) => all.map((row) => (idOf?.(row) === id ? { ...row, ...changed } : row))),
  );

  const remove = useLatestCallback((...ids: Id[]) => {
    changes.takeOut(ids);
    change((all) => all.filter((row) => !ids.includes(idOf?.(row) as Id)));
  });

  return {
    rows,
    /** There may be more pages to load. */
    hasMore: list?.last === false,
    /** The `info` of the newest page. */
    info: list?.info,
    /** The first page is in flight, and there are no rows yet. */
    loading: first.isLoading,
    loadingMore: next.isFetching,
    /** Rows that will replace these are in flight. */
    refreshing: first.isFetching && !first.isLoading,
    /**
     * Newer rows are in flight, and editing waits for them. False after a failed try: further tries
     * run behind the scenes, and nothing waits for them.
     */
    renewing: [first, renewal].some((query) => query.isFetching && query.failureCount === 0),
    /** A response has come, maybe an empty one. */
    answered: list !== undefined,
    /** The error text of the last failed page, to be shown beside a retry. */
    failure: failureOf(list ? next : first),
    refresh,
    renew,
    loadMore,
    loadAll,
    retry: list ? loadMore : refresh,
    change,
    patch,
    remove,
  };
}

const failureOf = ({
  isError,
  isFetching,
  error,
}: Pick<ReturnType<typeof useQuery>, 'isError' | 'isFetching' | 'error'>) =>
  isError && !isFetching ? failureText(error) : null;

export type PagedRows<Row> = Omit<
  ReturnType<typeof usePagedList<Row, unknown>>,
  'info' | 'renew' | 'renewing' | 'loadAll' | 'change' | 'patch' | 'remove'
>;
