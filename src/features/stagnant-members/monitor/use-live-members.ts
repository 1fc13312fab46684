import { useEffect, useRef } from 'react';

import type { Applied } from '@/api/use-applied';
import { useNewest } from '@/common/use-newest';
import { STAGNANT_ACTION } from '@/session/event-bus';
import { useStagnantAction } from '@/session/use-stagnant-action';

import { withVisit, type Serial } from '../records';
import { endsAsBefore, useMembers } from './queries';
import { withoutWishlist, type MonitorFilter } from './records';
import { useLiveUpdates } from './use-live-updates';

/** The members on screen, in step with what colleagues and the user's other screens do to them. */
export function useLiveMembers(applied: Applied<MonitorFilter>) {
  const list = useMembers(applied);
  const { remove, change, renew, info: read } = list;
  /** Who has left the service's list since it was read. */
  const left = useRef(new Set<Serial>());
  useEffect(() => left.current.clear(), [read]);

  const leave = useNewest((...serials: Serial[]) => {
    serials.forEach((serial) => left.current.add(serial));
    remove(...serials);
  });

  /** Nobody has told who left while there was no connection: thousands are only asked for if so. */
  async function catchUp() {
    const known = read?.filter((serial) => !left.current.has(serial));
    const missedNone = known && (await endsAsBefore(applied.query, known).catch(() => false));
    if (!missedNone) renew();
  }

  useLiveUpdates(applied.query.district, {
    onLeft: (serials) => leave(...serials),
    onOpen: catchUp,
  });
  useStagnantAction(STAGNANT_ACTION.ADD_VISIT, (serial) =>
    change((rows) => withVisit(rows, serial)),
  );
  useStagnantAction(STAGNANT_ACTION.DELETE_WISHLIST, (id) =>
    change((rows) => withoutWishlist(rows, id)),
  );
  return { ...list, leave };
}
