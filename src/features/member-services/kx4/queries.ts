import { useQuery } from '@tanstack/react-query';

import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { fetchPins } from '@/shared-views/areas/places';
import { uiArea, type Area } from '@/shared-views/areas/records';

import {
  UNKNOWN_PIN,
  type Kx4Filter,
  type PhilUserWishlist,
  type PhilWishlistItem,
} from './records';

export const usePinCodes = (applied: Applied<Area> | null) =>
  usePagedList({
    name: 'pinCodes',
    applied,
    load: async (area) => [...(await fetchPins(area)), UNKNOWN_PIN],
    pageSize: Infinity,
  });

/** The service sets the page size. A first page with fewer rows than this is also the last. */
const SHORTEST_START = 3;

export const useWishlistMembers = (applied: Applied<Kx4Filter>) =>
  usePagedList({
    name: 'philWishlistMembers',
    applied,
    load: async ({ area = {}, wishlist }, pageNo, signal) => {
      const rows = await getRows<PhilWishlistItem>(URLS.fetchPhilWishlistsItems, {
        query: { pageNo, ...uiArea(area), wishlistId: wishlist?.wishlist_id ?? '' },
        signal,
      });
      return { rows, last: pageNo === 1 && rows.length < SHORTEST_START };
    },
    idOf: ({ memberCode, wishListName }) =>
      memberCode ? `${memberCode} ${wishListName}` : undefined,
  });

/** The wishlists of a PIN code. Loaded lazily, when the field opens. */
export const useWishlists = (pinCode?: string) =>
  useQuery({
    queryKey: ['philUserWishlists', pinCode],
    queryFn: ({ signal }) =>
      getRows<PhilUserWishlist>(URLS.fetchPhilUserwishlists, {
        query: { pinCode },
        signal,
      }),
    enabled: false,
    meta: { silent: true },
  });
