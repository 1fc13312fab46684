import { getData } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { readIfAllowed } from '@/api/write-checks';
import { nameOrNumber } from '@/common/input';
import { isInReachedList } from '@/shared-views/reach/defaulter-list';
import {
  fetchWishlistItems,
  findInWishlist,
  idsOfReachers,
  type StagnantWishlistItem,
} from '@/shared-views/wishlists/items';

import { placeOf } from '../queries';
import type { MembersOf } from '../records';
import { queryOf, type ItemFilter } from './records';

export const useWishlistMembers = (
  { wishlist: { id }, area }: MembersOf,
  applied: Applied<ItemFilter & { name: string }>,
) =>
  usePagedList({
    name: 'wishlistMembers',
    applied,
    load: ({ name, ...filter }, pageNo, signal) => {
      const text = nameOrNumber(name);
      // A worker with a printed list types the serial number.
      const sought = /^\d+$/.test(text)
        ? { memKeyFilter: text }
        : { dikshyarthiName: text || undefined };
      const query = { ...queryOf(filter), ...sought, pageNo };
      return fetchWishlistItems({ id, area }, query, signal);
    },
    // A page with a single member is the last one.
    pageSize: 2,
    idOf: ({ SL_NO }) => SL_NO,
  });

/**
 * Whether the signed-in user (`isMe`) has reached a member of a wishlist. If the member was taken
 * out of it meanwhile, or the wishlist is gone, the list of members reached by the user is read.
 */
export async function isReached(
  { wishlist: { id }, area }: MembersOf,
  item: StagnantWishlistItem,
  isMe: (id: string) => boolean,
  signal: AbortSignal,
) {
  const member = await readIfAllowed((own) => findInWishlist({ id, area }, item.SL_NO, own));
  if (!member) return isInReachedList(item.SL_NO, placeOf(item), signal);
  return idsOfReachers(member).some(isMe);
}

/** The full phone number. The query tells the service that the user has agreed to the notice. */
export async function fetchContact(member: StagnantWishlistItem, signal: AbortSignal) {
  const contact = await getData<{ value?: string | null } | undefined>(URLS.getDefaulterContact, {
    query: { agreed_tnc: true, memKey: member.SL_NO, ...placeOf(member) },
    signal,
  });
  return contact?.value;
}
