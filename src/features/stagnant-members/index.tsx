import { NotBuiltYet } from '@/ui/not-built-yet';

export { NotBuiltYet as GlobalWishlist, NotBuiltYet as PrintAndMonitorScreen };

/** Wishlists, their members and visits, which the defaulters' stack mounts too. */
export const wishlistScreens = {
  WishlistView: NotBuiltYet,
  WishlistViewItems: NotBuiltYet,
  visitscreen: NotBuiltYet,
};
