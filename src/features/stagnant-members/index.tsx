import { UpdateScreen } from '@/features/member-update';
import { featureStack } from '@/ui/feature-stack';

import { PrintAndMonitorIndex } from './monitor/monitor-screen';
import type { MembersOf, VisitsOf, WishlistsOf } from './records';
import { GlobalVisitScreen } from './visits/visit-screen';
import { GlobalWishlistItems } from './wishlist-members/members-screen';
import { GlobalWishlistScreen } from './wishlists/wishlists-screen';

declare module '@/common/navigation' {
  interface Routes {
    PrintAndMonitorData: undefined;
    globalWishlist: WishlistsOf | undefined;
    /** Opened at a district, with one kind of members chosen. */
    WishlistView: WishlistsOf;
    WishlistViewItems: MembersOf;
    visitscreen: VisitsOf;
  }
}

/** The members of a wishlist and their visits; every stack that shows them has these screens. */
const memberScreens = {
  WishlistViewItems: GlobalWishlistItems,
  visitscreen: GlobalVisitScreen,
  ReSubmit: UpdateScreen,
};

/** What each of the screens is about. */
export const wishlistSubjects = {
  WishlistView: ({ area }: Partial<WishlistsOf>) => area && `${area.state}|${area.district}`,
  WishlistViewItems: ({ wishlist }: Partial<MembersOf>) => wishlist?.id,
  visitscreen: ({ member }: Partial<VisitsOf>) => member?.SL_NO,
};

/** Wishlists, their members and visits, for other features' stacks: pass `wishlistSubjects` too. */
export const wishlistScreens = { WishlistView: GlobalWishlistScreen, ...memberScreens };

export const PrintAndMonitorScreen = featureStack(
  { PrintAndMonitorData: PrintAndMonitorIndex, ...wishlistScreens },
  wishlistSubjects,
);

export const GlobalWishlist = featureStack(
  { globalWishlist: GlobalWishlistScreen, ...memberScreens },
  wishlistSubjects,
);
