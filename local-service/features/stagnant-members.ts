import { areaOf } from '../areas';
import { pageOf } from '../lists';
import type { Operations } from '../operation';
import { findMember } from '../shared/members';
import { userName } from '../shared/staff';
import {
  addToWishlist,
  createWishlist,
  findWishlist,
  itemsOf,
  sharedWishlists,
  wishlistItems,
  wishlistOf,
  type Wishlist,
} from '../shared/wishlists';
import type { Store } from '../store';
import type { User } from '../users';

const wishlistRow = (store: Store, user: User, wishlist: Wishlist) => ({
  id: wishlist.id,
  title: wishlist.title,
  state: wishlist.state,
  district: wishlist.district,
  pincode: wishlist.pin,
  item_count: itemsOf(store, wishlist).length,
  wishlistCreatedBy: wishlist.createdBy,
  wishlistCreatedByName: userName(store, wishlist.createdBy),
  createdDate: wishlist.createdAt,
  isPinned: wishlist.pinnedBy.includes(user.id),
});

export const stagnantMembersOperations: Operations = {
  'GET v1/fetchWishlists': ({ store, user, query }) => ({
    data: pageOf(sharedWishlists(store, areaOf(query)), query.pageNo, query.pageLimit).map(
      (wishlist) => wishlistRow(store, user, wishlist),
    ),
  }),
  'POST v1/createWishlist': ({ store, user, body }) => {
    const { uiState: state, uiDistrict: district, pincode: pin, wishlistName: title } = body;
    createWishlist(store, user, { kind: 'shared', title, state, district, pin });
    return { message: 'Wishlist created successfully' };
  },
  'POST v1/addToWishlist': ({ store, user, body }) => {
    addToWishlist(store, user, findWishlist(store, body.wishlistId), body.memKeys);
    return { message: 'Added to wishlist successfully' };
  },
  'GET v1/checkStagnantStatus': ({ store, query }) => {
    const { memberKey } = findMember(store, query.memKey);
    const wishlist = wishlistOf(store, memberKey);
    const item = wishlistItems(store).find(
      (one) => one.memberKey === memberKey && one.wishlistId === wishlist?.id,
    );
    return { data: { wishlistName: wishlist?.title, addedBy: userName(store, item?.addedBy) } };
  },
};
