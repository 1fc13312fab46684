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

/** The service decides how long its pages are, but none is as short as this before the last one. */
const SHORTEST_PAGE = 3;

export const useWishlistMembers = (applied: Applied<Kx4Filter>) =>
  usePagedList({
    name: 'philWishlistMembers',
    applied,
    load: ({ area = {}, wishlist }, pageNo, signal) =>
      getRows<PhilWishlistItem>(URLS.fetchPhilWishlistsItems, {
        query: { pageNo, ...uiArea(area), wishlistId: wishlist?.wishlist_id ?? '' },
        signal,
      }),
    pageSize: SHORTEST_PAGE,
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
