import { isWithin, type Area } from '../areas';
import { daysAgo, now } from '../days';
import type { Dice } from '../dice';
import { notifyMembersLeft } from '../live';
import { Refusal } from '../operation';
import type { Member } from '../records';
import { defineRecords, nextId, removeRecords, type Store } from '../store';
import type { User } from '../users';
import { addressOf, findMember, isMerged } from './members';

export type Wishlist = {
  id: number;
  /** Shared by all workers of a district, or one worker's own, with defaulters he has reached. */
  kind: 'shared' | 'own';
  title: string;
  state: string;
  district: string;
  pin?: string;
  createdBy: number;
  createdAt: string;
  /** The users who have pinned it to the top. */
  pinnedBy: number[];
};

export type WishlistItem = {
  wishlistId: number;
  memberKey: number;
  addedBy: number;
  addedAt: string;
};

type Favourite = { userId: number; memberKey: number };

const titles = ['Morning round', 'Near the station', 'To visit by Sunday', 'With the jeep'];

export const wishlists = defineRecords('wishlists', (store, { pick, upTo }: Dice): Wishlist[] => {
  const workers = store.users.filter(
    ({ level, areas: [area] }) => level === 'fw' && area?.district,
  );
  return workers.map(({ id, areas: [{ state, district }] }, index) => {
    const homes = store.members.map(addressOf);
    const here = homes.filter((home) => home.district === district && home.pin);
    return {
      id: index + 1,
      kind: 'shared',
      title: `${pick(titles)} ${index + 1}`,
      state: state!,
      district: district!,
      pin: here.length ? pick(here).pin! : undefined,
      createdBy: id,
      createdAt: `${daysAgo(upTo(120))}T08:00:00.000Z`,
      pinnedBy: [],
    };
  });
});

/** What the lists hold. A member is in one shared list at most. */
export const wishlistItems = defineRecords(
  'wishlist items',
  (store, { pick, chance }): WishlistItem[] =>
    store.members.flatMap((member) => {
      const home = addressOf(member);
      const lists = wishlists(store).filter(({ pin }) => pin && pin === home.pin);
      if (!lists.length || isMerged(member) || chance(0.5)) return [];
      const { id, createdBy, createdAt } = pick(lists);
      return [
        { wishlistId: id, memberKey: member.memberKey, addedBy: createdBy, addedAt: createdAt },
      ];
    }),
);

const favourites = defineRecords<Favourite>('favourites');

export function findWishlist(store: Store, id: unknown): Wishlist {
  const wishlist = wishlists(store).find((one) => one.id === Number(id));
  if (!wishlist) throw new Refusal('This wishlist is gone', 404);
  return wishlist;
}

export const sharedWishlists = (store: Store, area: Area) =>
  wishlists(store).filter((wishlist) => wishlist.kind === 'shared' && isWithin(wishlist, area));

export const itemsOf = (store: Store, { id }: Wishlist) =>
  wishlistItems(store).filter(({ wishlistId }) => wishlistId === id);

/** The shared list that holds a member. */
export function wishlistOf(store: Store, memberKey: number) {
  const lists = wishlistItems(store)
    .filter((item) => item.memberKey === memberKey)
    .map(({ wishlistId }) => findWishlist(store, wishlistId));
  return lists.find(({ kind }) => kind === 'shared');
}

export function createWishlist(
  store: Store,
  user: User,
  wishlist: Pick<Wishlist, 'kind' | 'title' | 'state' | 'district' | 'pin'>,
) {
  const id = nextId(wishlists(store));
  wishlists(store).push({ ...wishlist, id, createdBy: user.id, createdAt: now(), pinnedBy: [] });
}

export function addToWishlist(store: Store, user: User, list: Wishlist, memberKeys: unknown[]) {
  for (const { memberKey } of memberKeys.map((key) => findMember(store, key))) {
    const taken = list.kind === 'shared' && wishlistOf(store, memberKey);
    if (taken) throw new Refusal(`The member is already in the wishlist ${taken.title}`);
    removeFromWishlist(store, list, [memberKey]);
    wishlistItems(store).push({ wishlistId: list.id, memberKey, addedBy: user.id, addedAt: now() });
  }
  if (list.kind === 'shared') notifyMembersLeft(store, list.district, memberKeys.map(Number));
}

export function removeFromWishlist(store: Store, { id }: Wishlist, memberKeys: unknown[]) {
  const keys = memberKeys.map(Number);
  removeRecords(
    wishlistItems(store),
    ({ wishlistId, memberKey }) => wishlistId === id && keys.includes(memberKey),
  );
}

export function deleteWishlist(store: Store, { id }: Wishlist) {
  removeRecords(wishlistItems(store), ({ wishlistId }) => wishlistId === id);
  removeRecords(wishlists(store), (wishlist) => wishlist.id === id);
}

export const isFavourite = (store: Store, user: User, { memberKey }: Member) =>
  favourites(store).some((one) => one.userId === user.id && one.memberKey === memberKey);

export function setFavourite(store: Store, user: User, { memberKey }: Member, isLiked = true) {
  const isSame = (one: Favourite) => one.userId === user.id && one.memberKey === memberKey;
  removeRecords(favourites(store), isSame);
  if (isLiked) favourites(store).push({ userId: user.id, memberKey });
}
