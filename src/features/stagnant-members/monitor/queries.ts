import { useQuery } from '@tanstack/react-query';

import { messageOf } from '@/api/answers';
import { getData, getRows, postAPI } from '@/api/client';
import { inBackground } from '@/api/request-slots';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList, type Page } from '@/api/use-paged-list';
import { compactObject } from '@/common/form';
import { uiArea, type Area } from '@/shared-views/areas/records';
import { fetchStagnantWishlists } from '@/shared-views/wishlists/stagnant';

import { categoriesQuery, placeOf } from '../queries';
import type { Serial, StagnantWishlist } from '../records';
import type { MonitorFilter, StagnantRow, Visitor } from './records';

/** The page size. The service may give fewer members at a time. */
const ALL = 5000;

function request({ view, address, name, category, visitor, wishlist, ...area }: MonitorFilter) {
  if (view === 'visited') {
    return {
      url: URLS.fetchVisitData,
      query: {
        ...uiArea(area),
        address: address.trim(),
        feedbackCategoryId: category?.feedbackCd,
        userId: visitor?.user_id,
        wishlistId: wishlist?.id,
      },
    };
  }
  const listed = view === 'listed' ? { addedToWishlist: true, memName: name.trim() } : {};
  return {
    url: URLS.PrintMembersDataURL,
    query: { ...uiArea(area), address: address.trim(), ...listed, pageLimit: ALL },
  };
}

/** The number of the newest page, and how many members it has: 0 past the end of the list. */
type PageInfo = { pageNo: number; count: number };

/** The members of a PIN code; disabled above that level. */
export const useMembers = (applied: Applied<MonitorFilter>) =>
  usePagedList({
    name: 'stagnantMembers',
    applied: applied.query.pin ? applied : null,
    load: async (filter, pageNo, signal): Promise<Page<StagnantRow, PageInfo>> => {
      const { url, query } = request(filter);
      const asked = compactObject({ ...query, pageNo });
      const rows = await getRows<StagnantRow>(url, { query: asked, signal });
      return { rows, info: { pageNo, count: rows.length } };
    },
    // A page with at most two members is the last one.
    pageSize: 3,
    idOf: ({ SL_NO }) => SL_NO,
    // There may be thousands of rows: `useLiveMembers` only loads them again after a change.
    live: applied.query.view !== 'visited',
  });

type Loaded = {
  /** The loaded members, in the order of the service. */
  serials: Serial[];
  /** How many the service gives at a time. */
  pageSize: number;
  /** No page follows. */
  isWhole: boolean;
};

/**
 * A cheap check for missed changes, which loads one row of each page instead of thousands: a member
 * who leaves or joins the list moves the last member of his page up or down.
 */
export async function isAsBefore(filter: MonitorFilter, loaded: Loaded, signal: AbortSignal) {
  const { serials, pageSize, isWhole } = loaded;
  const { url, query } = request(filter);
  async function isInPlace(place: number) {
    const asked = compactObject({ ...query, pageNo: place, pageLimit: 1 });
    const [row] = await getRows<StagnantRow>(url, { query: asked, signal: inBackground(signal) });
    return row?.SL_NO === serials[place - 1];
  }
  const count = serials.length;
  const places = serials.map((_, index) => index + 1);
  const ends = places.filter((place) => place % pageSize === 0 || place === count);
  if (isWhole) ends.push(count + 1);
  return (await Promise.all(ends.map(isInPlace))).every(Boolean);
}

/** Lists for the filter's fields, loaded lazily when a field opens. */
export const useFilterLists = (area: Area) => ({
  categories: useQuery({ ...categoriesQuery(area), enabled: false }),
  visitors: useQuery({
    queryKey: [URLS.fetchVistedUsers, area],
    queryFn: ({ signal }) =>
      getRows<Visitor>(URLS.fetchVistedUsers, { query: uiArea(area), signal }),
    enabled: false,
  }),
  wishlists: useQuery({
    queryKey: [URLS.viewWishlistURL, area],
    queryFn: ({ signal }) => fetchStagnantWishlists<StagnantWishlist>(area, signal),
    enabled: false,
  }),
});

export async function addToFavourites(row: StagnantRow) {
  const body = { member: row.SL_NO, ...placeOf(row) };
  return messageOf(await postAPI(URLS.AddToFavouritesURL, { body }));
}

/** In which wishlist a member is, and who put him there. */
export const fetchWishlistStatus = async (row: StagnantRow, signal: AbortSignal) => {
  const query = { memKey: row.SL_NO, ...placeOf(row) };
  type Status = { wishlistName?: string | null; addedBy?: string | null };
  return (await getData<Status | undefined>(URLS.checkStagnantStatus, { query, signal })) ?? {};
};
