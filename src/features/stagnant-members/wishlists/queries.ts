import { useQuery } from '@tanstack/react-query';

import { messageOf, rowsOf } from '@/api/answers';
import { getData, getRows, patchAPI, postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { uiArea, type Area } from '@/shared-views/areas/records';
import { fetchWishlistItems, type WishlistContributor } from '@/shared-views/wishlists/items';

import { wishlistKinds, type StagnantWishlist, type WishlistKind } from '../records';
import type { WishlistFilter } from './records';

const PAGE = 10;
/** The service knows no larger page. */
const ALL = 5000;

/** The rows, which may stand one level deeper. */
const rowsIn = (data: unknown) =>
  rowsOf<StagnantWishlist>(
    Array.isArray(data) ? data : (data as { data?: unknown } | undefined)?.data,
  );

type WishlistQuery = WishlistFilter & { area: Area; search: string };

/** The wishlists of a district. */
export const useWishlists = (applied: Applied<WishlistQuery>) =>
  usePagedList({
    name: 'wishlists',
    applied,
    load: async ({ area, kind, pincode, memKey, contributor, search, whole }, pageNo, signal) => {
      const query = {
        pageNo,
        pageLimit: whole ? ALL : PAGE,
        ...uiArea({ ...area, pin: pincode }),
        ...wishlistKinds[kind].query,
        searchString: search || undefined,
        memKey,
        userId: contributor?.userId,
      };
      const rows = rowsIn(await getData(URLS.viewWishlistURL, { query, signal }));
      return { rows, last: whole || rows.length < PAGE };
    },
    idOf: ({ id }) => id,
    keepRows: true,
    meta: { text: 'Could not load wishlists' },
  });

/** Who has put members into the wishlists of an area, once a field asks for it. */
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

export async function turnPin(wishlist: StagnantWishlist) {
  const body = { ...scopeOf(wishlist), wishlistId: wishlist.id };
  return messageOf(await postAPI(URLS.pinUnpinWishlist, { body }));
}

export async function renameWishlist(wishlist: StagnantWishlist, name: string) {
  const body = { renameString: name, oldWishlistId: String(wishlist.id), ...scopeOf(wishlist) };
  return messageOf(await patchAPI(URLS.editStagWishlistURL, { body }));
}

export async function deleteWishlist(wishlist: StagnantWishlist) {
  const { id, pincode } = wishlist;
  const body = { wishlistId: String(id), ...scopeOf(wishlist), pincode };
  return messageOf(await postAPI(URLS.deleteStagWishlistURL, { body }));
}

export async function createWishlist(area: Area, name: string) {
  const body = { wishlistName: name, ...uiArea(area) };
  return messageOf(await postAPI(URLS.createStagWishlistURL, { body })) || 'Wishlist created';
}

/** All members of a wishlist that are of the kind. */
export const fetchAllItems = (
  { id, state, district, pincode }: StagnantWishlist,
  kind: WishlistKind,
) =>
  fetchWishlistItems(
    { id, area: { state, district, pin: pincode ?? undefined } },
    { pageNo: 1, pageLimit: ALL, ...wishlistKinds[kind].query },
  );
