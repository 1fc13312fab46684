import type { Area } from '@/shared-views/areas/records';
import { computeBadgeCount } from '@/ui/layers/use-filter';

import type { FeedbackCategory, StagnantWishlist, VisitedMember } from '../records';

/** A member of a PIN code whose record waits for a worker, or who was visited. */
export type StagnantRow = VisitedMember & {
  guardian_name?: string | null;
  ritwiki_name?: string | null;
  initiation_date?: string | null;
  permanent_address?: string | null;
  /** The wishlist that holds the member. */
  wishlistId?: number | string | null;
  /** 1 for a favourite of the signed-in worker. */
  addedToFavourites?: number;
  /** Only in rows of visited members. */
  wishlist_name?: string | null;
};

export const isVisitedRow = ({ visit_count, wishlist_name }: StagnantRow) =>
  visit_count !== undefined && wishlist_name !== undefined;

/** The rows after a wishlist was deleted. Its members stay. */
export const withoutWishlist = (rows: StagnantRow[], id: StagnantRow['wishlistId']) =>
  rows.map((row) =>
    row.wishlistId === id
      ? { ...row, wishlistId: null, wishlist_name: row.wishlist_name && null }
      : row,
  );

export const views = {
  open: 'Not added to wishlist',
  listed: 'Added to wishlist',
  visited: 'Visited data',
} as const;

export type View = keyof typeof views;

export type Visitor = { user_id: number | string; userName: string };

/** The area on screen and, for a PIN code, which of its members are shown. */
export type MonitorFilter = Area & {
  view?: View;
  address: string;
  name: string;
  category?: FeedbackCategory;
  visitor?: Visitor;
  wishlist?: StagnantWishlist;
};

/** The filter with which an area opens. The feedback category is kept: it is valid everywhere. */
export const filterForArea = (
  { state, district, pin }: Area,
  { category }: Partial<MonitorFilter> = {},
): MonitorFilter => ({
  state,
  district,
  pin,
  view: pin ? 'open' : undefined,
  address: '',
  name: '',
  category,
});

/** The badge's number: the chosen places and, for visited members, the other filters. */
export function countFilters(filter: MonitorFilter) {
  const { state, district, pin, view, address, category, visitor, wishlist } = filter;
  const further = view === 'visited' ? { address, category, visitor, wishlist } : {};
  return computeBadgeCount({ state, district, pin, ...further });
}

/** Emojis, and the characters that join them. The service accepts neither. */
const EMOJIS =
  /[\p{Extended_Pictographic}\p{Emoji_Modifier}\p{Regional_Indicator}\u200B-\u200D\uFE0F]/gu;

export const withoutEmojis = (text: string) => text.replace(EMOJIS, '');
