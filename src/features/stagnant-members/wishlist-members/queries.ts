import { getData } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { fetchWishlistItems, type StagnantWishlistItem } from '@/shared-views/wishlists/items';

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
      const query = { ...queryOf(filter), dikshyarthiName: name || undefined, pageNo };
      return fetchWishlistItems({ id, area }, query, signal);
    },
    idOf: ({ SL_NO }) => SL_NO,
  });

/** Asks whether `isMe` holds for one of those who have reached a member of a wishlist. */
export async function isReached(
  { wishlist: { id }, area }: MembersOf,
  { SL_NO }: StagnantWishlistItem,
  isMe: (id: string) => boolean,
) {
  const query = { memKeyFilter: SL_NO, pageNo: 1, pageLimit: 5000 };
  const rows = await fetchWishlistItems({ id, area }, query);
  const member = rows.find((row) => String(row.SL_NO) === String(SL_NO));
  return (member?.touchUserId ?? '').split(',').some(isMe);
}

/** The number in full; the service is told that the user has agreed to the notice. */
export async function fetchContact(member: StagnantWishlistItem, signal: AbortSignal) {
  const contact = await getData<{ value?: string | null } | undefined>(URLS.getDefaulterContact, {
    query: { agreed_tnc: true, memKey: member.SL_NO, ...placeOf(member) },
    signal,
  });
  return contact?.value;
}
