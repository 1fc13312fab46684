import type { Applied } from '@/api/use-applied';
import { STAGNANT_ACTION } from '@/session/event-bus';
import { useStagnantAction } from '@/session/use-stagnant-action';

import { withVisit } from '../records';
import { useLiveUpdates } from './use-live-updates';
import { useMembers } from './queries';
import { withoutWishlist, type MonitorFilter } from './records';

/** The members on screen, in step with what colleagues and the user's other screens do to them. */
export function useLiveMembers(applied: Applied<MonitorFilter>) {
  const list = useMembers(applied);
  const { remove, change, renew } = list;
  useLiveUpdates(applied.query.district, {
    onLeft: (serials) => remove(...serials),
    onOpen: renew,
  });
  useStagnantAction(STAGNANT_ACTION.ADD_VISIT, (serial) =>
    change((rows) => withVisit(rows, serial)),
  );
  useStagnantAction(STAGNANT_ACTION.DELETE_WISHLIST, (id) =>
    change((rows) => withoutWishlist(rows, id)),
  );
  return list;
}
