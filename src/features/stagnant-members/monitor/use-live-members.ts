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

/** So few members are loaded again as cheaply as `isAsBefore` looks for changes. */
const FEW = 200;

/** The members on screen, in step with what colleagues and the user's other screens do to them. */
export function useLiveMembers(applied: Applied<MonitorFilter>) {
  const list = useMembers(applied);
  const { rows, hasMore, loadMore, loadAll, remove, patch, change, renew, info: page } = list;
  // A street that the filter has opened has no view type, and shows the same as the first one.
  const { view = 'open', district } = applied.query;

  /** How many members the service gives at a time. */
  const pageSize = useRef(0);
  useEffect(() => {
    if (view === 'visited' || page?.pageNo !== 1) return;
    pageSize.current = page.count;
    // Mostly the second page is empty. Loaded after removals, it would reload the whole first one.
    loadMore();
  }, [view, page, loadMore]);

  /** Those who have left the screen, but not the service's list, until that is loaded anew. */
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
    // A visited member stays one, and who was added to a wishlist may be on a page to come.
    else if (rows.some(({ SL_NO }) => serials.includes(SL_NO))) renew();
  }

  /** The member is in this wishlist now. The answer may come after another view was opened. */
  const markListed = useLatestCallback(({ SL_NO }: StagnantRow, { id, title }: Wishlist) => {
    if (view === 'open') remove(SL_NO);
    else patch(SL_NO, { wishlistId: id, ...(view === 'visited' && { wishlist_name: title }) });
  });

  /** The district of the last connection. Until the next one to it, updates are missed. */
  const heard = useRef<string>(undefined);
  /**
   * Runs after each (re)connect, as updates sent while offline were missed. Thousands of rows are
   * only refetched if somebody has left. That look doesn't see who came while another one left.
   */
  async function catchUp(wasLost: boolean) {
    const isBack = heard.current === district;
    heard.current = district;
    if (view === 'visited') {
      // They stay, so a short look at another screen misses nothing of them.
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
      // A refresh shows the row again before the new ones are there.
      patch(SL_NO, { addedToFavourites: 1 });
      setHidden((before) => new Set(before).add(SL_NO));
    },
    markListed,
    catchUp: () => catchUp(true),
  };
}
