import { allCapsToTitleCase } from '@/common/text';
import { getStateCode } from '@/shared-views/areas/states';
import type { StagnantWishlistItem, WishlistContributor } from '@/shared-views/wishlists/items';

import { wishlistKinds, type StagnantWishlist, type WishlistKind } from '../records';

/** Which of a district's wishlists are shown. */
export type WishlistFilter = {
  kind: WishlistKind;
  pincode: string;
  /** The serial number of a member in them. */
  memKey: string;
  contributor?: WishlistContributor;
  /** Listed first until another filter is applied, wherever it is in the service's list. */
  newest?: NewestWishlist;
};

/** What is known of a wishlist that was just made. */
export type NewestWishlist = { title: string; pin: string };

export const noFilter = { pincode: '', memKey: '', contributor: undefined, newest: undefined };

const timeOf = ({ createdDate }: StagnantWishlist) => Date.parse(createdDate ?? '') || 0;

type Order = (one: StagnantWishlist, other: StagnantWishlist) => number;

/** Ways to sort the loaded wishlists. */
export const sortOptions: { title: string; subtitle: string; order: Order }[] = [
  {
    title: 'Name',
    subtitle: 'Alphabetical sorting (default)',
    order: (one, other) => (one.title ?? '').localeCompare(other.title ?? ''),
  },
  {
    title: 'Data',
    subtitle: 'Largest wishlist first',
    order: (one, other) => (other.item_count ?? 0) - (one.item_count ?? 0),
  },
  {
    title: 'Date',
    subtitle: 'Latest wishlist first',
    order: (one, other) => timeOf(other) - timeOf(one),
  },
];

/** A newly pinned wishlist becomes the last pinned one; an unpinned one comes right after them. */
export function withPin(rows: StagnantWishlist[], id: StagnantWishlist['id'], isPinned: boolean) {
  const row = rows.find((one) => one.id === id);
  if (!row || Boolean(row.isPinned) === isPinned) return rows;
  const others = rows.filter((one) => one !== row);
  const firstFree = others.findIndex((one) => !one.isPinned);
  const place = firstFree < 0 ? others.length : firstFree;
  return [...others.slice(0, place), { ...row, isPinned }, ...others.slice(place)];
}

type Columns = { [Field in keyof StagnantWishlistItem]?: string };

const person: Columns = {
  SL_NO: 'SL No',
  dikshyarthi_name: 'Name',
  guardian_name: 'Guardian Name',
  ritwiki_name: 'Ritwik Name',
};
const old: Columns = {
  ...person,
  initiation_date: 'Initiation date',
  permanent_address: 'Address',
};
const newAddress: Columns = {
  initiation_date: 'Initiation date',
  updatedAddress: 'Address',
  landmark: 'Landmark',
};

const columns: Record<WishlistKind, Columns> = {
  all: old,
  not_updated: old,
  updated: { ...person, ...newAddress },
  defaulter: {
    ...person,
    familyCode: 'Family code',
    lastIstavrityDate: 'Last Iv date',
    ...newAddress,
  },
};

/** The report that lists the members of a wishlist. */
export function reportOf(
  { title, pincode, district, state }: StagnantWishlist,
  kind: WishlistKind,
  rows: StagnantWishlistItem[],
) {
  const place = [pincode, allCapsToTitleCase(district), getStateCode(state)]
    .filter(Boolean)
    .join(', ');
  const chosen = kind.toUpperCase();
  return {
    title: `${title} | ${place} | (${chosen})`,
    fileName: `${title}_${place}_${chosen}`,
    columns: columns[kind],
    rows,
  };
}

export const kindsByTitle = Object.fromEntries(
  Object.entries(wishlistKinds).map(([kind, { title }]) => [title, kind as WishlistKind]),
);
