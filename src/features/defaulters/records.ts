import type { Area } from '@/shared-views/areas/records';
import { REACHED_VIEW } from '@/shared-views/reach/defaulter-list';
import { computeBadgeCount } from '@/ui/layers/use-filter';

type Text = string | null;
type Key = string | number | null;

/** A defaulter, or a member who has started to give again. Any field may be missing. */
export type DefaulterRow = {
  /** The serial number. */
  mem_key?: Key;
  fn?: Text;
  /** The guardian's and the ritwik's name. */
  gn?: Text;
  rn?: Text;
  /** The worker who last updated the record. */
  field_worker_id?: Key;
  field_worker_name?: Text;
  /** The family code, and the member's own code in the phil records. */
  fc?: Key;
  phl_member_code?: Key;
  /** The day of the last offering. */
  lid?: Text;
  /** State, district and PIN code of the permanent address, then its line and landmark. */
  pms?: Text;
  pmd?: Text;
  pmp?: Text;
  psp?: Key;
  apm1?: Text;
  apm2?: Text;
  /** The wishlist that holds the member. */
  stag_wishlist_Id?: Key;
  stag_wishlist_name?: Text;
  /** 1 for a favourite of the signed-in worker. */
  is_liked?: Key;
  /** The ids of the workers who have reached the member, separated by commas, and their names. */
  ddt_created_by_id?: Key;
  touch_user_name?: Text;
  touchUserName?: Text;

  // These may identify a row too: see `idOfRow`.
  id?: Key;
  memberCode?: Key;
  scoa_code?: Key;
  name?: Text;
  mobile?: Key;
  district?: Text;
};

/** Identifies a row within its list. */
export function idOfRow({ id, mem_key, memberCode, scoa_code, ...row }: DefaulterRow) {
  const known = id ?? mem_key ?? memberCode ?? scoa_code;
  return String(known ?? [row.name, row.mobile, row.district].join('-'));
}

/** A list may hold a member more than once. */
export const isSameMember = (one: DefaulterRow, other: DefaulterRow) =>
  one.mem_key != null && String(one.mem_key) === String(other.mem_key);

/** The rows once a wishlist is deleted: its members stay listed, but in no wishlist. */
export const withoutWishlist = (rows: DefaulterRow[], id: Key) =>
  rows.map((row) =>
    String(row.stag_wishlist_Id) === String(id) ? { ...row, stag_wishlist_Id: null } : row,
  );

export const isFavourite = ({ is_liked }: DefaulterRow) => Number(is_liked) === 1;

/** What the service calls the list of each tab. */
const viewTypes: Record<string, string> = {
  Reached: REACHED_VIEW,
  Restored: 'restoredList',
};

export const viewTypeOf = (tab: string) => viewTypes[tab] ?? 'notTouchedByMe';

export const wishlistViews = {
  '': 'All',
  notAddedToWishlist: 'Not Added to Wishlist',
  addedToWishlist: 'Added to Wishlist',
};

/** Which defaulters of an area are shown. */
export type DefaulterFilter = {
  /** Without it, the list shows the area that the tab starts with. */
  area?: Area;
  listed: keyof typeof wishlistViews;
  worker?: { id: number; name: string };
  ritwik: { name: string; code: string };
  name: string;
  serial: string;
  familyCode: string;
  address: string;
  /** The days between which the last offering lies. */
  from: string | null;
  to: string | null;
};

export const noFilter: DefaulterFilter = {
  listed: '',
  ritwik: { name: '', code: '' },
  name: '',
  serial: '',
  familyCode: '',
  address: '',
  from: null,
  to: null,
};

/** How many filters are set, besides the state and the district. */
export const countFilters = ({ area, ritwik, ...filter }: DefaulterFilter) =>
  computeBadgeCount({ ...filter, ritwik: ritwik.code, pin: area?.pin });
