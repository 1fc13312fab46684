import { useEffect, useRef, useState } from 'react';

import type { Applied } from '@/api/use-applied';
import { readIfAllowed } from '@/api/write-checks';
import { useLatestCallback } from '@/common/use-latest-callback';
import { STAGNANT_ACTION } from '@/session/event-bus';
import { useAppEvent } from '@/session/use-app-event';
import type { Wishlist } from '@/shared-views/wishlists/wishlist';

import { withVisit, type Serial } from '../records';
import { isAsBefore, useMembers } from './queries';
import { withoutWishlist, type MonitorFilter, type StagnantRow } from './records';
import { useLiveUpdates } from './use-live-updates';

/** Up to this many members, loading all again is as cheap as the check by `isAsBefore`. */
const FEW = 200;

/** The members on screen, in step with what colleagues and the user's other screens do to them. */
export function useLiveMembers(applied: Applied<MonitorFilter>) {
  const list = useMembers(applied);
  const { rows, hasMore, loadMore, loadAll, remove, patch, change, renew, info: page } = list;
  // A PIN code opened from the filter has no view type. It shows the same as the first type.
  const { view = 'open', district } = applied.query;

  /** How many members the service gives at a time. */
  const pageSize = useRef(0);
  useEffect(() => {
    if (view === 'visited' || page?.pageNo !== 1) return;
    pageSize.current = page.count;
    // Mostly the second page is empty. After removals, loading it would reload the whole first one.
    loadMore();
  }, [view, page, loadMore]);

  /** Members who are hidden until the next refresh, though they are still in the service's list. */
  const [hidden, setHidden] = useState<ReadonlySet<Serial>>(new Set());
  const [searched, setSearched] = useState(applied);
  if (searched !== applied) {
    setSearched(applied);
    setHidden(new Set());
  }
  const shown = (all: StagnantRow[]) =>
    view === 'visited' || !hidden.size ? all : all.filter(({ SL_NO }) => !hidden.has(SL_NO));

  function hear(serials: Serial[]) {
    if (view === 'open') remove(...serials);
    // A visited member stays visited. One who was just added to a wishlist may be on a later page,
    // so only a member who is on screen renews the list.
    else if (rows.some(({ SL_NO }) => serials.includes(SL_NO))) renew();
  }

  /** Marks a member as added to this wishlist. Another view may be open by now. */
  const markListed = useLatestCallback(({ SL_NO }: StagnantRow, { id, title }: Wishlist) => {
    if (view === 'open') remove(SL_NO);
    else patch(SL_NO, { wishlistId: id, ...(view === 'visited' && { wishlist_name: title }) });
  });

  /** The district of the last connection. Connecting to it again means that updates were missed. */
  const heard = useRef<string>(undefined);
  /**
   * Runs after each (re)connect, as updates sent while offline were missed. Thousands of rows are
   * only refetched if `isAsBefore` finds a change. It may miss one member who came while another
   * left.
   */
  async function catchUp(wasLost: boolean) {
    const isBack = heard.current === district;
    heard.current = district;
    if (view === 'visited') {
      // Visited members stay in the list, so a short look at another screen misses nothing.
      if (wasLost) renew();
      return;
    }
    if (!page) return;
    if (isBack && rows.length <= FEW) return renew();
    const serials = rows.map(({ SL_NO }) => SL_NO);
    const loaded = { serials, pageSize: pageSize.current, isWhole: !hasMore };
    const look = readIfAllowed((signal) => isAsBefore(applied.query, loaded, signal));
    if (!(await look.catch(() => false))) renew();
  }

  useLiveUpdates(district, { onLeft: hear, onOpen: catchUp });
  useAppEvent(STAGNANT_ACTION.ADD_VISIT, (serial) => change((rows) => withVisit(rows, serial)));
  useAppEvent(STAGNANT_ACTION.DELETE_WISHLIST, (id) => change((rows) => withoutWishlist(rows, id)));
  return {
    ...list,
    isLive: view !== 'visited',
    rows: shown(rows),
    loadAll: async (signal: AbortSignal) => shown(await loadAll(signal)),
    refresh: () => {
      setHidden(new Set());
      list.refresh();
    },
    markFavourite: ({ SL_NO }: StagnantRow) => {
      // Also changes the row: a refresh shows it again until the new rows are there.
      patch(SL_NO, { addedToFavourites: 1 });
      setHidden((before) => new Set(before).add(SL_NO));
    },
    markListed,
    catchUp: () => catchUp(true),
  };
}
