import type { Area } from '@/shared-views/areas/records';

/** A wishlist of the philanthropy office: members to look after. */
export type PhilUserWishlist = { wishlist_id: number | string; wishlist_name?: string };

/** A member on such a wishlist. */
export type PhilWishlistItem = {
  memberCode?: string | null;
  serialNo?: string | null;
  wishListName?: string | null;
  mNm?: string | null;
  rNm?: string | null;
  addr?: string | null;
  fc?: string | null;
  pan?: string | null;
  adhar?: string | null;
};

export type Kx4Filter = {
  /** Without it, the user's start area counts. */
  area?: Area;
  wishlist?: PhilUserWishlist;
};

/** Stands in place of the PIN code for members without one. */
export const UNKNOWN_PIN = 'Unknown';
