import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useEffect, useId, useState } from 'react';

import { useNewest } from '@/common/use-newest';

import { failureText, type FailureMeta } from './failures';
import { queryClient } from './query-client';
import { inBackground } from './request-slots';
import { RowChanges, type Id } from './row-changes';
import type { Applied } from './use-applied';

const noRows: never[] = [];

/** After so many pages without anyone new the list has ended: the service may answer all alike. */
const MOST_IN_VAIN = 3;

/** A page that says more than its rows. */
export type Page<Row, Info = undefined> = {
  rows: Row[];
  /** Whether it is the last one, where the service tells it. */
  last?: boolean;
  /** What the answer holds besides, such as a note to show: the list's `info`. */
  info?: Info;
};

type List<Row, Info> = Required<Pick<Page<Row>, 'rows' | 'last'>> & {
  info?: Info;
  /** The number of the last page that came. */
  page: number;
  /** How many rows the first page had. */
  size: number;
  /**
   * Rows that were changed since, which may have taken them off the service's list: a decided record
   * waits for nobody any more. There the others have then moved up by so many.
   */
  gone: number;
  /** When it was asked for, by the clock of the changes. */
  since: number;
};

type Options<Row, Query, Info> = {
  /** Tells this list from others of the same screen. */
  name: string;
  /** Nothing is asked for without one. */
  applied: Applied<Query> | null;
  /** Asks for one page, counted from 1. */
  load: (query: Query, page: number, signal: AbortSignal) => Promise<Row[] | Page<Row, Info>>;
  /** A page with fewer rows is the last one; without it, only an empty page is. */
  pageSize?: number;
  /** What a row is known by: no id shows twice, and `patch` and `remove` find their row. */
  idOf?: (row: Row) => Id | undefined;
  /** The rows stay until those of the next query are there; `refreshing` tells it. */
  keepRows?: boolean;
  meta?: FailureMeta;
};

/** The rows of a list that the service sends page by page. */
export function usePagedList<Row, Query, Info = undefined>(options: Options<Row, Query, Info>) {
  const { name, applied, load, pageSize = 1, idOf, keepRows, meta } = options;
  const [changes] = useState(() => new RowChanges<Row>());
  // With a part of its own: the same search on another screen is another list.
  const key = [name, useId(), applied];
  const nextKey = [...key, 'next'];

  const listNow = () => queryClient.getQueryData<List<Row, Info>>(key);

  async function loadPage(page: number, signal: AbortSignal) {
    const answer = await load(applied!.query, page, signal);
    const told: Page<Row, Info> = Array.isArray(answer) ? { rows: answer } : answer;
    const { length } = told.rows;
    return { ...told, last: length === 0 || (told.last ?? length < pageSize) };
  }

  /** The list down to the given page, as it is now. */
  async function loadTo(page: number, signal: AbortSignal): Promise<List<Row, Info>> {
    const since = changes.now();
    const numbers = Array.from({ length: page }, (_, index) => index + 1);
    const pages = await Promise.all(numbers.map((number) => loadPage(number, signal)));
    const all = pages.flatMap((one) => one.rows);
    const rows = changes.applyTo(all, since, idOf);
    const gone = changes.editedIn(all, since, idOf);
    return { ...pages[page - 1], rows, page, size: pages[0].rows.length, gone, since };
  }

  /**
   * Joins on the next page, and again those whose end has moved up since they came. True when the
   * list still ends where it did: nobody would ask for more.
   */
  async function joinNext(signal: AbortSignal): Promise<boolean> {
    const { page, size, gone } = listNow()!;
    const again = Math.min(page, Math.ceil(gone / size));
    const numbers = Array.from({ length: again + 1 }, (_, index) => page - again + 1 + index);
    const pages = await Promise.all(numbers.map((number) => loadPage(number, signal)));
    const list = listNow();
    if (signal.aborted || !list) return false;
    const all = [...list.rows, ...pages.flatMap((one) => one.rows)];
    const rows = changes.applyTo(all, list.since, idOf);
    const meanwhile = Math.max(0, list.gone - gone);
    const last = pages[again].last && !meanwhile;
    queryClient.setQueryData<List<Row, Info>>(key, {
      ...list,
      ...pages[again],
      rows,
      last,
      page: page + 1,
      // The service may have read these pages before that or after it.
      gone: meanwhile && meanwhile + size,
    });
    return rows.length <= list.rows.length && !last;
  }

  const first = useQuery({
    queryKey: key,
    queryFn: ({ signal }) => loadTo(1, signal),
    enabled: applied !== null,
    placeholderData: keepRows && applied ? keepPreviousData : undefined,
    // Compared place by place, all rows after one taken out would count as other ones.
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
    // It ends along with the next page when the list is asked anew.
    queryKey: [...nextKey, 'renewal'],
    queryFn: async ({ signal }) => {
      let renewed: List<Row, Info> | undefined;
      // A page that joins meanwhile has to be among them.
      for (let list = listNow(); list && list.page !== renewed?.page; list = listNow()) {
        renewed = await loadTo(list.page, inBackground(signal));
      }
      if (renewed) queryClient.setQueryData(key, renewed);
      return null;
    },
    // Without data a second one would wait for the first, which knows nothing of the newest write.
    initialData: null,
    enabled: false,
    meta: { silent: true },
  });

  const list = first.data;
  const rows = list?.rows ?? noRows;

  const loadMore = useNewest(() => {
    const now = listNow();
    if (now && !now.last && !first.isFetching) next.refetch({ cancelRefetch: false });
  });

  /** All rows, also those that nobody has scrolled to yet. */
  const loadAll = useNewest(async (signal: AbortSignal) => {
    for (let now = listNow(); now && !now.last && !signal.aborted; now = listNow()) {
      await next.refetch({ cancelRefetch: false, throwOnError: true });
    }
    return listNow()?.rows ?? [];
  });

  // Nobody can scroll to the end of a list whose rows are all gone.
  const usedUp = list !== undefined && !rows.length && !list.last && !next.isError;
  useEffect(() => {
    if (usedUp) loadMore();
  }, [usedUp, list, loadMore]);

  /** Replaces the rows by a fresh first page; a failed refresh leaves them. */
  const refresh = useNewest(() => {
    if (!applied) return;
    queryClient.resetQueries({ queryKey: nextKey });
    first.refetch();
  });

  /** Exchanges the rows for what they are now, on all pages that are there: the user keeps his place. */
  const renew = useNewest(() => void renewal.refetch());

  /** Makes other rows of those that are there now. They stay so until the list is asked anew. */
  const change = useNewest((edit: (rows: Row[]) => Row[]) => {
    const now = listNow();
    const before = now?.rows ?? rows;
    const after = edit(before);
    // Word of other rows draws none of these again.
    if (after.length === before.length && after.every((row, at) => row === before[at])) return;
    const gone = changes.note(before, after, idOf);
    if (now) queryClient.setQueryData(key, { ...now, rows: after, gone: now.gone + gone });
  });

  const patch = useNewest((id: Id, changed: Partial<Row>) =>
    change((all) => all.map((row) => (idOf?.(row) === id ? { ...row, ...changed } : row))),
  );

  const remove = useNewest((...ids: Id[]) => {
    changes.takeOut(ids);
    change((all) => all.filter((row) => !ids.includes(idOf?.(row) as Id)));
  });

  return {
    rows,
    /** What the newest page told besides its rows. */
    info: list?.info,
    /** The first page is on its way, and no rows are there. */
    loading: first.isLoading,
    loadingMore: next.isFetching,
    /** Other rows are on their way in the place of these. */
    refreshing: first.isFetching && !first.isLoading,
    /** An answer has come, if an empty one. */
    answered: list !== undefined,
    /** Why the last page didn't come. It can be asked for again. */
    failure: failureOf(list ? next : first),
    refresh,
    renew,
    loadMore,
    loadAll,
    /** Asks again for the page that didn't come. */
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
  'info' | 'renew' | 'loadAll' | 'change' | 'patch' | 'remove'
>;
