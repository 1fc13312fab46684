import { messageOf, rowsOf } from '@/api/answers';
import { getData, postAPI } from '@/api/client';
import { idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import type { QueryParams } from '@/api/request-url';
import { URLS } from '@/api/urls';

import { uiArea, type RowArea } from '../areas/records';
import { findInWishlist } from './items';
import { isTaken, type Refusal, type Wishlist, type WishlistSource } from './wishlist';

type Manner = {
  /** Names are stored in lower case, and two that differ only in case count as the same. */
  lowerCase?: boolean;
  /** What the user is told when the service sends no text. */
  added?: string;
  created?: string;
};

/** One page for all wishlists of an area. */
const allIn = (area: RowArea) => ({ ...uiArea(area), pageNo: 1, pageLimit: 5000 });

export const stagnantListKey = (area: RowArea) => [URLS.viewWishlistURL, allIn(area)];

/** An area's wishlists of stagnant members: all of them, unless the query says otherwise. */
export async function fetchStagnantWishlists<Row extends Wishlist>(
  area: RowArea,
  signal: AbortSignal,
  query?: QueryParams,
) {
  const asked = { ...allIn(area), ...query };
  const data = await getData<unknown>(URLS.viewWishlistURL, { query: asked, signal });
  // Some responses nest the rows one level deeper.
  return rowsOf<Row>(
    Array.isArray(data) ? data : (data as { data?: unknown } | null | undefined)?.data,
  );
}

/** The wishlists of stagnant members, shared by the workers of a PIN code. */
export function stagnantWishlists(
  area: RowArea,
  serial: string | number,
  { lowerCase, added = 'Success', created = 'Wishlist created' }: Manner = {},
): WishlistSource {
  const scope = allIn(area);
  return {
    listKey: stagnantListKey(area),
    load: (signal) => fetchStagnantWishlists(area, signal),
    // A retry after a lost response would fail: the service refuses a member who is in a wishlist.
    add: idempotentWrite({
      keyOf: ({ id }) => `${serial} into wishlist ${id}`,
      send: async ({ id }: Wishlist) => {
        const body = { wishlistId: String(id), memKeys: [serial], ...scope };
        return messageOf(await postAPI(URLS.addItemToStagWishlistURL, { body })) || added;
      },
      look: async ({ id }, _sent, signal) =>
        (await findInWishlist({ id, area }, serial, signal)) ? added : NOT_ARRIVED,
    }),
    create: async (typed) => {
      const name = typed.trim();
      const body = { wishlistName: lowerCase ? name.toLowerCase() : name, ...scope };
      return messageOf(await postAPI(URLS.createStagWishlistURL, { body })) || created;
    },
    refuse: (typed, others) => refuseStagnantName(typed, others, { anyCase: lowerCase }),
  };
}

/** Refuses an empty name, and one that another wishlist of stagnant members has. */
export function refuseStagnantName(
  typed: string,
  others: readonly Wishlist[],
  options?: { anyCase?: boolean },
): Refusal | undefined {
  if (!typed.trim()) return { text: 'Wishlist name is required' };
  if (!isTaken(typed, others, options)) return undefined;
  const text = 'This name already exists in Wishlist. Please create another.';
  return { text, empties: true };
}
