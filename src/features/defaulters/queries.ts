import { useRef } from 'react';

import { messageOf } from '@/api/answers';
import { deleteAPI, getData, getRows, postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import type { Area } from '@/shared-views/areas/records';
import { fetchDefaulters, isInReachedList } from '@/shared-views/reach/defaulter-list';
import { isTaken, type Wishlist, type WishlistSource } from '@/shared-views/wishlists/wishlist';

import {
  idOfRow,
  isFavourite,
  isSameMember,
  viewTypeOf,
  type DefaulterFilter,
  type DefaulterRow,
} from './records';

/** The page size. If the response doesn't mark the last page, a shorter one ends the list. */
const FULL_PAGE = 200;

/** The query of a list: one tab's members of an area. */
export type DefaulterQuery = DefaulterFilter & { tab: string; area: Area };

const asked = (query: DefaulterQuery) => ({
  uiState: query.area.state,
  uiDistrict: query.area.district,
  p: query.area.pin,
  defWishlistViewType: query.listed,
  fw: query.worker && String(query.worker.id),
  mrc: query.ritwik.code,
  n: query.name.trim(),
  m: query.serial,
  f: query.familyCode,
  a: query.address.trim(),
  viewType: viewTypeOf(query.tab),
});

type Listed = Pick<DefaulterRow, 'stag_wishlist_Id' | 'stag_wishlist_name'>;

const listedIn = ({ id, title }: Wishlist): Listed => ({
  stag_wishlist_Id: id,
  stag_wishlist_name: title,
});

/** The defaulters of an area, tab by tab. */
export function useDefaulters(applied: Applied<DefaulterQuery> | null) {
  /** The worker's own wishlists, by member. A refetch would lose them: no response names them. */
  const ownLists = useRef(new Map<DefaulterRow['mem_key'], Listed>());
  const list = usePagedList({
    name: 'defaulters',
    applied,
    load: async (query, pageNo, signal) => {
      const { state, district } = query.area;
      const range = { ivFromDate: query.from, ivToDate: query.to };
      const page = await fetchDefaulters<DefaulterRow>(
        pageNo,
        { ...asked(query), ...range },
        signal,
      );
      const isLast = typeof page.hasMore === 'boolean' ? !page.hasMore : undefined;
      return {
        rows: page.rows.map((row) =>
          row.stag_wishlist_Id ? row : { ...row, ...ownLists.current.get(row.mem_key) },
        ),
        // A whole state, or all of India, shows only its first page.
        last: state && district ? isLast : true,
        info: page.info?.[0]?.disclaimer ?? '',
      };
    },
    pageSize: FULL_PAGE,
    idOf: idOfRow,
  });
  const { rows, change, remove } = list;
  const changeMember = (member: DefaulterRow, changes: Partial<DefaulterRow>) =>
    change((all) => all.map((row) => (isSameMember(row, member) ? { ...row, ...changes } : row)));
  const markListed = (member: DefaulterRow, wishlist: Wishlist) =>
    changeMember(member, listedIn(wishlist));
  return {
    ...list,
    changeMember,
    markListed,
    markOwnList: (member: DefaulterRow, wishlist: Wishlist) => {
      ownLists.current.set(member.mem_key, listedIn(wishlist));
      markListed(member, wishlist);
    },
    removeMember: (member: DefaulterRow) =>
      remove(...rows.filter((row) => isSameMember(row, member)).map(idOfRow)),
  };
}

export type DefaulterList = ReturnType<typeof useDefaulters>;

/** All defaulters of a PIN code that match the filter. Its dates don't count here. */
export const fetchAll = async (query: DefaulterQuery, signal: AbortSignal) =>
  (await fetchDefaulters<DefaulterRow>(1, { ...asked(query), printAll: true }, signal)).rows;

const placeOf = ({ pms, pmd }: DefaulterRow) => ({ uiState: pms, uiDistrict: pmd });

/** The number in full; the service is told that the user has agreed to the notice. */
export const fetchContact = async (row: DefaulterRow, signal: AbortSignal) => {
  const query = { agreed_tnc: true, memKey: row.mem_key, ...placeOf(row) };
  const found = await getData<{ value?: string } | undefined>(URLS.viewMobileNumber, {
    query,
    signal,
  });
  return found?.value;
};

/** Whether the service has the member among those whom the user has reached. */
export const isReached = (row: DefaulterRow, signal: AbortSignal) =>
  isInReachedList(row.mem_key ?? '', placeOf(row), signal);

/** Adds a member to the user's favourites, or removes him. */
export async function toggleFavourite(row: DefaulterRow) {
  const memKey = row.mem_key;
  return messageOf(
    await (isFavourite(row)
      ? deleteAPI(URLS.deleteFROMfavouritesInReach, { path: { memKey } })
      : postAPI(URLS.addTofavouritesInReach, { body: { memKey, ...placeOf(row) } })),
  );
}

/** A worker's own wishlists, of members whom he has reached. */
export const ownWishlists = (row: DefaulterRow): WishlistSource => ({
  listKey: [URLS.defaulterWishlist, placeOf(row)],
  load: async (signal) => {
    type Own = { id: number; name: string };
    const lists = await getRows<Own>(URLS.defaulterWishlist, { query: placeOf(row), signal });
    return lists.map(({ id, name }) => ({ id, title: name }));
  },
  add: async ({ id }) => {
    const member = { memCode: row.phl_member_code, fcode: row.fc, memKey: row.mem_key };
    const body = { wid: String(id), ...member, ...placeOf(row) };
    return messageOf(await postAPI(URLS.addItemToDefaluterWishlist, { body }));
  },
  create: async (typed) => {
    messageOf(await postAPI(URLS.defaulterWishlist, { body: { name: typed.trim() } }));
    return 'Wishlist created successfully';
  },
  refuse: (typed, others) => {
    if (!typed.trim()) return {};
    return isTaken(typed, others) ? { text: 'This name already exists in Wishlist' } : undefined;
  },
});
