import { isBetween, now } from '../days';
import { contains, matchesFilter, pageOf } from '../lists';
import { Refusal, type Call, type Operations } from '../operation';
import type { Member } from '../records';
import {
  addressOf,
  findMember,
  isDefaulter,
  markDeceased,
  membersIn,
  personOf,
} from '../shared/members';
import { isReachedBy, isRestored, reachesOf, reachMember } from '../shared/reaches';
import { userName } from '../shared/staff';
import {
  addToWishlist,
  createWishlist,
  findWishlist,
  isFavourite,
  setFavourite,
  wishlistOf,
  wishlists,
} from '../shared/wishlists';
import { defineRecords, nextId, type Store } from '../store';
import type { User } from '../users';

/** What a worker fills in about a defaulter. */
const fields = [
  'contactNo',
  'familyCode',
  'memberCode',
  'pincode',
  'state',
  'district',
  'address',
  'landmark',
  'status',
] as const;

/** What one worker has learnt about a defaulter. */
type Information = { [Field in (typeof fields)[number]]?: string } & {
  id: number;
  memkey: number;
  createdBy: number;
  createdAt: string;
};

const information = defineRecords('information', (store, { pick, chance }): Information[] =>
  store.members
    .filter((member) => reachesOf(store, member).length > 0 && chance(0.5))
    .map((member, index) => {
      const { state, district, pin, line } = addressOf(member);
      return {
        id: index + 1,
        memkey: member.memberKey,
        createdBy: pick(reachesOf(store, member)).by,
        createdAt: now(),
        state: state ?? '',
        district: district ?? '',
        pincode: pin ?? '',
        address: line ?? '',
        landmark: pick(['BEHIND THE SCHOOL', 'NEXT TO THE POST OFFICE', '']),
        status: '',
      };
    }),
);

const PAGE = 10;

const DISCLAIMER =
  'Mark a member as reached only after you have met him in person. Your position is recorded.';

type Test = (store: Store, user: User, member: Member) => boolean;

/** Which members each list shows, by the name of the list. */
const views: Record<string, Test> = {
  notTouchedByMe: (store, user, member) =>
    isDefaulter(store, member) && !isReachedBy(store, user, member),
  myList: (store, user, member) => isDefaulter(store, member) && isReachedBy(store, user, member),
  restoredList: (store, _user, member) => isRestored(store, member),
};

const isListed = (store: Store, { memberKey }: Member) =>
  wishlistOf(store, memberKey) !== undefined;

const wishlistViews: Record<string, boolean> = {
  addedToWishlist: true,
  notAddedToWishlist: false,
};

function defaultersFor({ store, user, query }: Call) {
  const { viewType, defWishlistViewType, uiState: state, uiDistrict: district, p: pin } = query;
  const listed = wishlistViews[defWishlistViewType];
  return membersIn(store, user, { state, district, pin }).filter(
    (member) =>
      matchesFilter(member.fullName, query.n, contains) &&
      matchesFilter(member.memberKey, query.m) &&
      matchesFilter(member.memberFamilyCode, query.f, contains) &&
      matchesFilter(addressOf(member).line, query.a, contains) &&
      matchesFilter(member.updatedBy, query.fw) &&
      matchesFilter(member.ritwikCode, query.mrc) &&
      (listed === undefined || isListed(store, member) === listed) &&
      isBetween(personOf(store, member)?.lastOffering ?? '', query.ivFromDate, query.ivToDate) &&
      views[viewType](store, user, member),
  );
}

const defaulterRow = (store: Store, user: User, member: Member) => {
  const { line, landmark, pin, state, district } = addressOf(member);
  const wishlist = wishlistOf(store, member.memberKey);
  const reachedBy = [...new Set(reachesOf(store, member).map(({ by }) => by))];
  return {
    mem_key: member.memberKey,
    fn: member.fullName,
    gn: member.guardianName,
    rn: member.ritwikName,
    field_worker_id: member.updatedBy,
    field_worker_name: userName(store, member.updatedBy),
    fc: member.memberFamilyCode,
    lid: personOf(store, member)?.lastOffering,
    psp: pin,
    pms: state,
    pmd: district,
    pmp: pin,
    apm1: line,
    apm2: landmark,
    phl_member_code: member.memCode,
    stag_wishlist_Id: wishlist?.id ?? null,
    stag_wishlist_name: wishlist?.title ?? null,
    is_liked: isFavourite(store, user, member) ? 1 : 0,
    ddt_created_by_id: reachedBy.join(','),
    touch_user_name: reachedBy.map((id) => userName(store, id)).join(', '),
  };
};

const written = ({ body }: Call): Partial<Information> =>
  Object.fromEntries(fields.map((field) => [field, body[field]]));

export const defaultersOperations: Operations = {
  'GET v1/touchlists/details/:pageNo': (call) => {
    const { store, user, path, query } = call;
    const found = defaultersFor(call);
    const members = query.printAll ? found : pageOf(found, path.pageNo, PAGE);
    return {
      data: {
        members: members.map((member) => defaulterRow(store, user, member)),
        hasMore: !query.printAll && found.length > Number(path.pageNo) * PAGE,
        info: [{ disclaimer: DISCLAIMER }],
      },
    };
  },
  'POST v1/touchlist/new': ({ store, user, body }) => {
    reachMember(store, user, body.memKey, body);
    return { message: 'Added to reach list' };
  },
  'POST v1/update/member/memstatus/:memKey': ({ store, path }) => {
    markDeceased(findMember(store, path.memKey));
    return { message: 'Member marked as deceased' };
  },
  'GET v1/members/member-contact': ({ store, query }) => ({
    data: { value: findMember(store, query.memKey).contactNumber },
  }),

  'POST v1/touchlists/favourites': ({ store, user, body }) => {
    setFavourite(store, user, findMember(store, body.memKey));
    return { message: 'Added to favourites' };
  },
  'DELETE v1/touchlists/favourites/:memKey': ({ store, user, path }) => {
    setFavourite(store, user, findMember(store, path.memKey), false);
    return { message: 'Removed from favourites' };
  },

  // A worker's own lists of defaulters whom he has reached.
  'GET v1/touchlists/wishlist': ({ store, user }) => ({
    data: wishlists(store)
      .filter(({ kind, createdBy }) => kind === 'own' && createdBy === user.id)
      .map(({ id, title }) => ({ id, name: title })),
  }),
  'POST v1/touchlists/wishlist': ({ store, user, body }) => {
    const { state_name: state, district_name: district } = user.profile;
    createWishlist(store, user, { kind: 'own', title: body.name, state, district });
    return { message: 'Wishlist created' };
  },
  'POST v1/touchlists/wishlist-data': ({ store, user, body }) => {
    addToWishlist(store, user, findWishlist(store, body.wid), [body.memKey]);
    return { message: 'Member added to wishlist' };
  },

  'GET v1/defaulter/get-infos/:MemKey': ({ store, path }) => ({
    data: information(store).filter(({ memkey }) => memkey === Number(path.MemKey)),
  }),
  'POST v1/defaulter/add-info/:MemKey': (call) => {
    const { store, user, path } = call;
    const { memberKey: memkey } = findMember(store, path.MemKey);
    const id = nextId(information(store));
    information(store).push({ id, memkey, createdBy: user.id, createdAt: now(), ...written(call) });
    return { message: 'Information added' };
  },
  'PATCH v1/defaulter/update-info/:MemKey/:Id': (call) => {
    const { store, user, path } = call;
    const version = information(store).find(({ id }) => id === Number(path.Id));
    if (version?.createdBy !== user.id)
      throw new Refusal('Only your own information can be edited');
    Object.assign(version, written(call));
    return { message: 'Information edited' };
  },
};
