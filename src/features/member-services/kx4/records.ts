import type { Area } from '@/shared-views/areas/records';

/** A list of the philanthropy office's members to look after. */
export type PhilUserWishlist = { wishlist_id: number | string; wishlist_name?: string };

/** A member who stands on such a list. */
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
  /** Where the user starts, unless he has chosen another place. */
  area?: Area;
  wishlist?: PhilUserWishlist;
};

/** The PIN code of members who have none. */
export const UNKNOWN_PIN = 'Unknown';
