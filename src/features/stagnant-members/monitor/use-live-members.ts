import { useEffect, useRef, useState } from 'react';

import { findOut } from '@/api/caution';
import type { Applied } from '@/api/use-applied';
import { useNewest } from '@/common/use-newest';
import { STAGNANT_ACTION } from '@/session/event-bus';
import { useStagnantAction } from '@/session/use-stagnant-action';
import type { Wishlist } from '@/shared-views/wishlists/wishlist';
import { useAfterWrites } from '@/ui/use-after-writes';

import { withVisit, type Serial } from '../records';
import { endsAsBefore, useMembers } from './queries';
import { withoutWishlist, type MonitorFilter, type StagnantRow } from './records';
import { useLiveUpdates } from './use-live-updates';

/** The members on screen, in step with what colleagues and the user's other screens do to them. */
export function useLiveMembers(applied: Applied<MonitorFilter>) {
  const list = useMembers(applied);
  const { rows, loadAll, remove, patch, change, renew, info: read } = list;
  const { view, district } = applied.query;
  /** Who has left the service's list since it was last loaded. */
  const left = useRef(new Set<Serial>());
  useEffect(() => left.current.clear(), [read]);

  const leave = useNewest((...serials: Serial[]) => {
    serials.forEach((serial) => left.current.add(serial));
    remove(...serials);
  });

  /** Those who have left the screen, but not the service's list. */
  const [hidden, setHidden] = useState<ReadonlySet<Serial>>(new Set());
  const shown = (all: StagnantRow[]) =>
    view === 'visited' || !hidden.size ? all : all.filter(({ SL_NO }) => !hidden.has(SL_NO));

  function hear(serials: Serial[]) {
    if (view !== 'visited') leave(...serials);
    // A visited member stays one, whatever else has become of him.
    else if (rows.some(({ SL_NO }) => serials.includes(SL_NO))) renew();
  }

  /** The member is in this wishlist now. The answer may come after another view was opened. */
  const markListed = useNewest(({ SL_NO }: StagnantRow, { id, title }: Wishlist) => {
    if (view === 'open') leave(SL_NO);
    else patch(SL_NO, { wishlistId: id, ...(view === 'visited' && { wishlist_name: title }) });
  });

  /**
   * Runs after each (re)connect, as updates sent while offline were missed. Thousands of rows are
   * only refetched if somebody has left.
   */
  async function catchUp(wasLost: boolean) {
    // Visited members stay, so a short look at another screen misses nothing of them.
    if (view === 'visited' && !wasLost) return;
    const known = read?.filter((serial) => !left.current.has(serial));
    const missedNone =
      known &&
      (await findOut((signal) => endsAsBefore(applied.query, known, signal)).catch(() => false));
    if (!missedNone) renew();
  }

  useLiveUpdates(district, { onLeft: hear, onOpen: catchUp });
  useAfterWrites(() => {
    if (view === 'visited') renew();
  });
  useStagnantAction(STAGNANT_ACTION.ADD_VISIT, (serial) =>
    change((rows) => withVisit(rows, serial)),
  );
  useStagnantAction(STAGNANT_ACTION.DELETE_WISHLIST, (id) =>
    change((rows) => withoutWishlist(rows, id)),
  );
  return {
    ...list,
    rows: shown(rows),
    loadAll: async (signal: AbortSignal) => shown(await loadAll(signal)),
    hide: (serial: Serial) => setHidden((before) => new Set(before).add(serial)),
    markListed,
    catchUp: () => catchUp(true),
  };
}
