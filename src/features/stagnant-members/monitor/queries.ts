import { useQuery } from '@tanstack/react-query';

import { messageOf } from '@/api/answers';
import { getData, getRows, postAPI } from '@/api/client';
import { sentOnce } from '@/api/sent-once';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList, type Page } from '@/api/use-paged-list';
import { compactObject } from '@/common/form';
import { uiArea, type Area } from '@/shared-views/areas/records';

import { categoriesQuery, placeOf } from '../queries';
import type { Serial, StagnantWishlist } from '../records';
import type { MonitorFilter, StagnantRow, Visitor } from './records';

/** The page size: all members of a PIN code fit into one response. */
const ALL = 5000;

function request({ view, address, name, category, visitor, wishlist, ...area }: MonitorFilter) {
  if (view === 'visited') {
    return {
      url: URLS.fetchVisitData,
      query: {
        ...uiArea(area),
        address,
        feedbackCategoryId: category?.feedbackCd,
        userId: visitor?.user_id,
        wishlistId: wishlist?.id,
      },
    };
  }
  const listed = view === 'listed' ? { addedToWishlist: true, memName: name } : {};
  return {
    url: URLS.PrintMembersDataURL,
    query: { ...uiArea(area), address, ...listed, pageLimit: ALL },
  };
}

/**
 * The members of a PIN code; disabled above that level. Where one response holds them all, `info`
 * are their serial numbers.
 */
export const useMembers = (applied: Applied<MonitorFilter>) =>
  usePagedList({
    name: 'stagnantMembers',
    applied: applied.query.pin ? applied : null,
    load: async (filter, pageNo, signal): Promise<Page<StagnantRow, Serial[] | undefined>> => {
      const { url, query } = request(filter);
      const asked = compactObject({ ...query, pageNo });
      const rows = await getRows<StagnantRow>(url, { query: asked, signal });
      if (filter.view === 'visited') return { rows };
      return { rows, last: rows.length < ALL, info: rows.map(({ SL_NO }) => SL_NO) };
    },
    idOf: ({ SL_NO }) => SL_NO,
  });

/**
 * A cheap check for missed changes, which loads two rows instead of thousands: whoever has left the
 * list, or joined it, has moved its last member up or down.
 */
export async function endsAsBefore(filter: MonitorFilter, serials: Serial[], signal: AbortSignal) {
  const { url, query } = request(filter);
  const memberAt = async (pageNo: number) => {
    const asked = compactObject({ ...query, pageNo, pageLimit: 1 });
    const [row] = await getRows<StagnantRow>(url, { query: asked, signal });
    return row?.SL_NO;
  };
  const count = serials.length;
  const [last, next] = await Promise.all([memberAt(count), memberAt(count + 1)]);
  return last === serials.at(-1) && next === undefined;
}

/** Lists for the filter's fields, loaded lazily when a field opens. */
export const useFilterLists = (area: Area) => {
  const listOf = <Row>(url: string, more = {}) => ({
    queryKey: [url, area],
    queryFn: ({ signal }: { signal: AbortSignal }) =>
      getRows<Row>(url, {
        query: compactObject({ ...uiArea(area), ...more }),
        signal,
      }),
    enabled: false,
  });
  return {
    categories: useQuery({ ...categoriesQuery(area), enabled: false }),
    visitors: useQuery(listOf<Visitor>(URLS.fetchVistedUsers)),
    wishlists: useQuery(
      listOf<StagnantWishlist>(URLS.viewWishlistURL, { pageNo: 1, pageLimit: ALL }),
    ),
  };
};

/** Idempotent, but after a lost response the user would read of a failure. */
export const addToFavourites = sentOnce({
  keyOf: ({ SL_NO }: StagnantRow) => `stagnant favourite ${SL_NO}`,
  send: async (row) =>
    messageOf(
      await postAPI(URLS.AddToFavouritesURL, { body: { member: row.SL_NO, ...placeOf(row) } }),
    ),
  look: async (row, _sent, signal) => {
    const { SL_NO, state_name, district_name, pin, permanent_address, wishlistId } = row;
    const query = compactObject({
      ...uiArea({ state: state_name, district: district_name, pin }),
      address: permanent_address,
      addedToWishlist: wishlistId ? true : undefined,
      pageNo: 1,
      pageLimit: ALL,
    });
    const rows = await getRows<StagnantRow>(URLS.PrintMembersDataURL, { query, signal });
    return rows.some((now) => now.SL_NO === SL_NO && now.addedToFavourites) ? '' : null;
  },
});

/** In which wishlist a member is, and who put him there. */
export const fetchWishlistStatus = async (row: StagnantRow, signal: AbortSignal) => {
  const query = { memKey: row.SL_NO, ...placeOf(row) };
  type Status = { wishlistName?: string | null; addedBy?: string | null };
  return (await getData<Status | undefined>(URLS.checkStagnantStatus, { query, signal })) ?? {};
};
