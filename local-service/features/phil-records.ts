import { areaOf } from '../areas';
import { now } from '../days';
import { contains, matchesFilter, pageOf } from '../lists';
import { Refusal, type Call, type Operations } from '../operation';
import type { PhilPerson } from '../records';
import { fileFromRecord } from '../shared/filings';
import { findMember, findPerson, philNameOf } from '../shared/members';
import {
  isAssigned,
  isClosed,
  isKept,
  isMissing,
  isPending,
  itemsOf,
  lock,
  matches,
  philFavourites,
  philRecordsIn,
  philWishlistItems,
  philWishlists,
  philWorkOf,
  removeFromWorkLists,
  type Found,
  type PhilWishlist,
} from '../shared/phil-records';
import { userName } from '../shared/staff';
import { nextId, removeRecords, type Store } from '../store';

const rowOf =
  (store: Store) =>
  ({ person, work, member }: Found) => ({
    id: Number(person.code),
    mNm: philNameOf(person),
    serialNo: member ? String(member.memberKey) : null,
    fc: person.familyCode,
    rNm: member?.ritwikName ?? null,
    addr: person.address,
    pin: person.pin ?? null,
    contact: person.contactNumber ?? null,
    assignedFwId: userName(store, work.assignedTo) ?? null,
    livDate: person.lastOffering ?? null,
    state_name: person.state,
    district_name: person.district,
  });

const page = ({ store, query }: Call, found: Found[]) => ({
  data: (query.printAll ? found : pageOf(found, query.pageNo)).map(rowOf(store)),
});

function personWith(store: Store, code: unknown): PhilPerson {
  const person = findPerson(store, code);
  if (!person) throw new Refusal('This record is gone', 404);
  return person;
}

/** Finds a record, and refuses it if another user has it open. */
function openTo({ store, user }: Call, code: unknown) {
  const person = personWith(store, code);
  const work = philWorkOf(store, person);
  if (work.lockedBy && work.lockedBy !== user.id) {
    throw new Refusal(`${userName(store, work.lockedBy)} is working on this record`);
  }
  return { person, work };
}

/** Matches a phil record with this member and no other, or with nobody. */
function match(store: Store, person: PhilPerson, memberKey: string) {
  const { code, familyCode, name, surname } = person;
  const member = memberKey ? findMember(store, memberKey) : undefined;
  const former = matches(store).get(code);
  if (former === member) return;
  if (former) former.memCode = null;
  const link = { memCode: code, memberFamilyCode: familyCode, memName: name, memSurname: surname };
  if (member) Object.assign(member, link);
}

/** The records with these codes: whoever may see a list may see all that is on it. */
function recordsOf(store: Store, codes: string[]): Found[] {
  const members = matches(store);
  return codes.map((code) => {
    const person = personWith(store, code);
    return { person, work: philWorkOf(store, person), member: members.get(code) };
  });
}

function wishlistOf({ store, user }: Call, id: unknown): PhilWishlist {
  const list = philWishlists(store).find((one) => one.id === Number(id));
  const isMine = list && [list.owner, list.offeredTo].includes(user.id);
  if (!isMine) throw new Refusal('This wishlist is gone', 404);
  return list;
}

function takeOut(store: Store, { id }: PhilWishlist, code?: unknown) {
  const isMeant = (item: { wishlistId: number; code: string }) =>
    item.wishlistId === id && (code === undefined || item.code === String(code));
  removeRecords(philWishlistItems(store), isMeant);
}

/** Phil records, their matches with members, and the lists that workers keep of them. */
export const philRecordsOperations: Operations = {
  'GET v1/members/phil-data': (call) => {
    const { store, user, query } = call;
    const found = philRecordsIn(store, user, areaOf(query)).filter(
      (one) =>
        !isClosed(one) &&
        (query.assigned === undefined || String(isAssigned(one)) === query.assigned) &&
        matchesFilter(philNameOf(one.person), query.name, contains) &&
        matchesFilter(one.person.address, query.address, contains) &&
        matchesFilter(one.person.pin, query.pincode, contains),
    );
    return page(call, found);
  },
  'PATCH v1/phil-op/user-pickings/:memcode': (call) => {
    const { store, user, path } = call;
    const { work } = openTo(call, path.memcode);
    lock(store, user, work);
    return { message: 'The record is reserved for you' };
  },
  'PATCH v1/phil-op/phil-not-updated/:memCode': (call) => {
    const { store, path, body } = call;
    const { person } = openTo(call, path.memCode);
    match(store, person, body.kxwMemKey ?? '');
    if (body.address !== undefined) person.address = body.address;
    if (body.contact_no !== undefined) person.contactNumber = body.contact_no;
    return { message: 'The record has been saved' };
  },
  'POST v1/members/assign-data': (call) => {
    for (const code of JSON.parse(call.query.memCodes)) {
      const { work } = openTo(call, code);
      work.assignedTo = call.body.assignedToId;
      work.lockedBy = undefined;
    }
    return { message: 'Data assigned successfully' };
  },

  'GET v1/members/assign-data': (call) => {
    const { store, user, query } = call;
    const isMine = ({ work }: Found) => user.level !== 'fw' || work.assignedTo === user.id;
    const kept = isKept(store, user);
    const found = philRecordsIn(store, user, areaOf(query)).filter(
      (one) => isAssigned(one) && isMine(one) && isPending(one) && !kept(one),
    );
    return page(call, found);
  },
  'GET v1/phil-op/phil-untrackable-data': (call) =>
    page(call, philRecordsIn(call.store, call.user, areaOf(call.query)).filter(isMissing)),
  'PATCH v1/phil-op/not-trackable/:memberCode': ({ store, user, path, body }) => {
    fileFromRecord(store, user, personWith(store, path.memberCode), body.comments);
    return { message: 'The datum is marked as not found' };
  },
  'PATCH v1/phil-op/not-initiated/:memberCode': ({ store, path, body }) => {
    const person = personWith(store, path.memberCode);
    philWorkOf(store, person).outcome = body.status;
    removeFromWorkLists(store, person.code);
    return { message: 'The status has been changed' };
  },
  'POST v1/phil-op/migrate': ({ store, body }) => {
    const person = personWith(store, body.memberCode);
    Object.assign(person, { state: body.migrState, district: body.migrDistrict, pin: null });
    philWorkOf(store, person).assignedTo = undefined;
    removeFromWorkLists(store, person.code);
    return { message: `The datum has moved to ${body.migrDistrict}` };
  },

  'GET v1/phil/favourites': (call) => {
    const liked = philFavourites(call.store).filter(({ userId }) => userId === call.user.id);
    const codes = liked.map(({ code }) => code);
    return { data: recordsOf(call.store, codes).map(rowOf(call.store)) };
  },
  'POST v1/phil/favourites': ({ store, user, body }) => {
    philFavourites(store).push({ userId: user.id, code: String(body.memCode) });
    return { message: 'Added to favourites' };
  },
  'DELETE v1/phil/favourites/:memberCode': ({ store, user, path }) => {
    const isMeant = (one: { userId: number; code: string }) =>
      one.userId === user.id && one.code === path.memberCode;
    removeRecords(philFavourites(store), isMeant);
    return { message: 'Removed from favourites' };
  },

  'GET v1/wishlists': ({ store, user, query }) => {
    const { state, district } = areaOf(query);
    const mine = philWishlists(store).filter(
      (list) =>
        list.owner === user.id &&
        matchesFilter(list.state, state) &&
        matchesFilter(list.district, district),
    );
    return {
      data: mine.map((list) => ({
        id: list.id,
        title: list.title,
        item_count: itemsOf(store, list).length,
        createdDate: list.createdAt,
        status: list.offeredTo ? 'P' : null,
        transferredToName: userName(store, list.offeredTo) ?? null,
      })),
    };
  },
  'POST v1/wishlists': ({ store, user, body }) => {
    const { title, uiState: state, uiDistrict: district } = body;
    if (!title.trim()) throw new Refusal('A wishlist needs a name');
    const id = nextId(philWishlists(store));
    philWishlists(store).push({ id, title, state, district, owner: user.id, createdAt: now() });
    return { message: 'Wishlist created successfully' };
  },
  'PATCH v1/wishlists/:wishListID': (call) => {
    if (!call.body.title.trim()) throw new Refusal('A wishlist needs a name');
    wishlistOf(call, call.path.wishListID).title = call.body.title;
    return { message: 'Wishlist renamed successfully' };
  },
  'DELETE v1/wishlists/:wishListID': (call) => {
    const list = wishlistOf(call, call.path.wishListID);
    takeOut(call.store, list);
    removeRecords(philWishlists(call.store), ({ id }) => id === list.id);
    return { message: 'Wishlist deleted successfully' };
  },
  'GET v1/wishlists/:id/members': (call) =>
    page(call, recordsOf(call.store, itemsOf(call.store, wishlistOf(call, call.path.id)))),
  'POST v1/wishlists/:id/members': (call) => {
    const { id } = wishlistOf(call, call.path.id);
    const code = String(call.body.memberId);
    removeRecords(philWishlistItems(call.store), (item) => item.code === code);
    philWishlistItems(call.store).push({ wishlistId: id, code });
    return { message: 'Added to the wishlist' };
  },
  'DELETE v1/wishlists/:id/members/:memberCode': (call) => {
    takeOut(call.store, wishlistOf(call, call.path.id), call.path.memberCode);
    return { message: 'Removed from the wishlist' };
  },

  'POST v1/transfer-wishlist': (call) => {
    const { wishlistId, userId } = call.body;
    if (userId === call.user.id) throw new Refusal('This wishlist is yours already');
    wishlistOf(call, wishlistId).offeredTo = userId;
    return { message: 'The transfer has been requested' };
  },
  'GET v1/requested-wishlists': ({ store, user, query }) => {
    const offered = philWishlists(store).filter(({ offeredTo }) => offeredTo === user.id);
    return {
      data: pageOf(offered, query.pageNo).map(({ id, title, owner }) => ({
        id,
        title,
        transferedBy: userName(store, owner),
        transferedById: owner,
      })),
    };
  },
  'POST v1/accept-wishlist/:wishListID': (call) => {
    const { store, user, path } = call;
    const list = wishlistOf(call, path.wishListID);
    Object.assign(list, { owner: user.id, offeredTo: undefined });
    for (const code of itemsOf(store, list)) philWorkOf(store, { code }).assignedTo = user.id;
    return { message: 'The wishlist is yours now' };
  },
  'POST v1/reject-wishlist/:wishListID': (call) => {
    const list = wishlistOf(call, call.path.wishListID);
    const { wishlistItemKey } = call.body;
    if (wishlistItemKey) takeOut(call.store, list, wishlistItemKey);
    else list.offeredTo = undefined;
    return { message: wishlistItemKey ? 'The datum was rejected' : 'The wishlist was rejected' };
  },
};
