import { useQuery } from '@tanstack/react-query';

import { messageOf } from '@/api/answers';
import { getRows, patchAPI, postAPI } from '@/api/client';
import { ARRIVED, idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { abortWithNotice } from '@/api/write-checks';
import { uiArea, type Area } from '@/shared-views/areas/records';
import { fetchWishlistItems, type WishlistContributor } from '@/shared-views/wishlists/items';
import { fetchStagnantWishlists } from '@/shared-views/wishlists/stagnant';
import { isTaken } from '@/shared-views/wishlists/wishlist';

import { wishlistKinds, type StagnantWishlist, type WishlistKind } from '../records';
import type { NewestWishlist, WishlistFilter } from './records';

const PAGE = 10;
/** The service's largest page size. */
const ALL = 5000;

/**
 * The wishlist that was just made. It may be on any page of the list, so it is looked up by its
 * exact name.
 */
async function fetchNewest(area: Area, { title, pin }: NewestWishlist, signal: AbortSignal) {
  const query = { searchString: title };
  const rows = await fetchStagnantWishlists<StagnantWishlist>({ ...area, pin }, signal, query);
  return rows.filter((row) => isTaken(title, [row], { anyCase: true }));
}

type WishlistQuery = Partial<WishlistFilter> & { kind: WishlistKind; area: Area; search: string };

export const useWishlists = (applied: Applied<WishlistQuery>) =>
  usePagedList({
    name: 'wishlists',
    applied,
    load: async ({ area, kind, pincode, memKey, contributor, search, newest }, pageNo, signal) => {
      const query = {
        pageNo,
        pageLimit: PAGE,
        ...wishlistKinds[kind].query,
        searchString: search || undefined,
        memKey,
        userId: contributor?.userId,
      };
      const isOnTop = newest && !search && pageNo === 1;
      const [onTop, rows] = await Promise.all([
        isOnTop ? fetchNewest(area, newest, signal) : [],
        fetchStagnantWishlists<StagnantWishlist>({ ...area, pin: pincode }, signal, query),
      ]);
      return { rows: [...onTop, ...rows], last: rows.length < PAGE };
    },
    idOf: ({ id }) => id,
    keepRows: true,
    meta: { text: 'Could not load wishlists' },
  });

/** The users who put members into the wishlists of an area. Loaded lazily, when the field opens. */
export const useAllContributors = (area: Area) =>
  useQuery({
    queryKey: ['allContributors', area],
    queryFn: ({ signal }) =>
      getRows<WishlistContributor>(URLS.fetchAllWishlistUsers, { query: uiArea(area), signal }),
    enabled: false,
  });

const scopeOf = ({ state, district }: StagnantWishlist) => ({
  uiState: state,
  uiDistrict: district,
});

/** The current version of a wishlist, with the count of all its members. Undefined once deleted. */
async function fetchCurrent(
  { id, state, district, pincode }: StagnantWishlist,
  signal: AbortSignal,
) {
  const area = { state, district, pin: pincode };
  const rows = await fetchStagnantWishlists<StagnantWishlist>(area, signal);
  return rows.find((row) => row.id === id);
}

/**
 * Not idempotent: the endpoint toggles the pin. A retry would remove it again, and so would a press
 * in a stale list, such as after the user has pinned the wishlist on another phone.
 */
export const togglePinned = idempotentWrite({
  keyOf: ({ id }: StagnantWishlist) => `pin of wishlist ${id}`,
  send: async (wishlist) => {
    const body = { ...scopeOf(wishlist), wishlistId: wishlist.id };
    const text = messageOf(await postAPI(URLS.pinUnpinWishlist, { body }));
    return { text, isPinned: !wishlist.isPinned };
  },
  looksFirst: true,
  look: async (wishlist, _sent, signal) => {
    const current = await fetchCurrent(wishlist, signal);
    const isPinned = !wishlist.isPinned;
    return (
      current && (Boolean(current.isPinned) === isPinned ? { text: '', isPinned } : NOT_ARRIVED)
    );
  },
});

export async function renameWishlist(wishlist: StagnantWishlist, name: string) {
  const body = { renameString: name, oldWishlistId: String(wishlist.id), ...scopeOf(wishlist) };
  return messageOf(await patchAPI(URLS.editStagWishlistURL, { body }));
}

/** `count`: how many members the wishlist has, as far as the user knows. */
export type Deletion = { wishlist: StagnantWishlist; count: number };

export const deleteWishlist = idempotentWrite({
  keyOf: ({ wishlist }: Deletion) => `deletion of wishlist ${wishlist.id}`,
  check: async (deletion, signal) => {
    // The deletion also removes members of the kinds that the list's filter hides.
    const count = (await fetchCurrent(deletion.wishlist, signal))?.item_count ?? 0;
    if (count <= deletion.count) return;
    // The next press deletes them: the user has read the notice by then.
    deletion.count = count;
    abortWithNotice(
      'Not deleted',
      `This wishlist holds more than you see here: under “All” its “Total data” is ${count} now. To delete it all the same, press the button once more.`,
    );
  },
  send: async ({ wishlist }) => {
    const { id, pincode } = wishlist;
    const body = { wishlistId: String(id), ...scopeOf(wishlist), pincode };
    return messageOf(await postAPI(URLS.deleteStagWishlistURL, { body }));
  },
  look: async ({ wishlist }, _sent, signal) =>
    (await fetchCurrent(wishlist, signal)) ? NOT_ARRIVED : ARRIVED,
});

export async function createWishlist(area: Area, name: string) {
  const body = { wishlistName: name, ...uiArea(area) };
  return messageOf(await postAPI(URLS.createStagWishlistURL, { body })) || 'Wishlist created';
}

/** All members of one kind in a wishlist. */
export const fetchAllItems = (
  { id, state, district, pincode }: StagnantWishlist,
  kind: WishlistKind,
) =>
  fetchWishlistItems(
    { id, area: { state, district, pin: pincode ?? undefined } },
    { pageNo: 1, pageLimit: ALL, ...wishlistKinds[kind].query },
    undefined,
  );
