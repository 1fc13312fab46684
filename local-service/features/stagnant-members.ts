import { formatDate } from '../../src/common/dates';
import { areaOf } from '../areas';
import { contains, equals, matchesFilter, pageOf } from '../lists';
import type { Call, Operations } from '../operation';
import type { Member } from '../records';
import { areaCounts } from '../shared/area-counts';
import {
  addressOf,
  findMember,
  isDefaulter,
  isStagnant,
  membersIn,
  personOf,
} from '../shared/members';
import { reachesOf } from '../shared/reaches';
import { userName } from '../shared/staff';
import {
  feedbackCategories,
  isVisitedBy,
  recordVisit,
  rewriteVisit,
  visitsOf,
  type Visit,
} from '../shared/visits';
import {
  addToWishlist,
  createWishlist,
  deleteWishlist,
  findWishlist,
  isFavourite,
  itemsOf,
  removeFromWishlist,
  setFavourite,
  sharedWishlists,
  wishlistItems,
  wishlistOf,
  type Wishlist,
} from '../shared/wishlists';
import type { Store } from '../store';
import { nameOf, type User } from '../users';

/** The most members of a street in one answer, whatever page size is asked for. */
const LARGEST_PAGE = 200;

const memberRow = (store: Store, user: User, member: Member) => {
  const { line, pin, state, district } = addressOf(member);
  return {
    SL_NO: member.memberKey,
    dikshyarthi_name: member.fullName,
    guardian_name: member.guardianName,
    ritwiki_name: member.ritwikName,
    initiation_date: formatDate(member.memberShipDate),
    permanent_address: line,
    pin,
    state_name: state,
    district_name: district,
    isVisitedByMe: isVisitedBy(store, user, member) ? 1 : 0,
  };
};

const stagnantRow = (store: Store, user: User, member: Member) => ({
  ...memberRow(store, user, member),
  wishlistId: wishlistOf(store, member.memberKey)?.id ?? null,
  addedToFavourites: isFavourite(store, user, member) ? 1 : 0,
});

const visitedRow = (store: Store, user: User, member: Member) => ({
  ...stagnantRow(store, user, member),
  visit_count: visitsOf(store, member).length,
  wishlist_name: wishlistOf(store, member.memberKey)?.title ?? null,
});

/** The members of the area who pass the test and whose address contains the text asked for. */
const membersFor = ({ store, user, query }: Call, test: (member: Member) => unknown) =>
  membersIn(store, user, areaOf(query)).filter(
    (member) => test(member) && matchesFilter(addressOf(member).line, query.address, contains),
  );

const isReportedIn = ({ feedbackCategoryId: code, userId }: Call['query']) => {
  return ({ by, report }: Visit) =>
    matchesFilter(by, userId) && (!code || report.feedbackCategory.includes(String(code)));
};

const wishlistRow = (store: Store, user: User, wishlist: Wishlist, holds: Test = () => true) => ({
  id: wishlist.id,
  title: wishlist.title,
  state: wishlist.state,
  district: wishlist.district,
  pincode: wishlist.pin,
  item_count: membersOf(store, wishlist).filter(holds).length,
  wishlistCreatedBy: wishlist.createdBy,
  wishlistCreatedByName: userName(store, wishlist.createdBy),
  createdDate: wishlist.createdAt,
  isPinned: wishlist.pinnedBy.includes(user.id),
});

type Test = (member: Member) => boolean;

const membersOf = (store: Store, wishlist: Wishlist) =>
  itemsOf(store, wishlist).map(({ memberKey }) => findMember(store, memberKey));

/** Which members a view of the wishlists counts and shows. */
function isOfKind(store: Store, { viewType, recordStatus }: Call['query']): Test {
  if (viewType === 'defaulters') return (member) => isDefaulter(store, member);
  if (recordStatus === 'updated') return (member) => !isStagnant(member);
  if (recordStatus === 'notUpdated') return isStagnant;
  return () => true;
}

const itemRow = (store: Store, user: User, member: Member, addedBy: number) => {
  const { line, landmark, pin } = addressOf(member);
  const reachedBy = [...new Set(reachesOf(store, member).map(({ by }) => by))];
  return {
    ...memberRow(store, user, member),
    permanent_address: member.addressPermanent,
    updatedAddress: member.permanentAddressLine1 && line,
    landmark,
    pin,
    familyCode: member.memberFamilyCode,
    lastIstavrityDate: personOf(store, member)?.lastOffering,
    memberCode: member.memCode,
    record_status: member.recordStatus,
    mem_status: member.memStatus,
    isDefaulter: isDefaulter(store, member) ? 1 : 0,
    fw_updated_by: member.updatedBy,
    wishlistItemAddedBy: addedBy,
    visit_count: visitsOf(store, member).length,
    // The service sends a single id as a number.
    touchUserId: reachedBy.length === 1 ? reachedBy[0] : reachedBy.join(','),
    touchUserName: reachedBy.map((id) => userName(store, id)).join(', '),
  };
};

const contributor = (store: Store) => (id: number) => {
  const user = store.users.find((one) => one.id === id)!;
  return { userId: id, name: nameOf(user), email: user.email };
};

const contributorsOf = (store: Store, lists: Wishlist[]) => {
  const ids = lists.flatMap((list) => itemsOf(store, list).map(({ addedBy }) => addedBy));
  return [...new Set(ids)].map(contributor(store));
};

const visitRow = (store: Store, { memberKey, by, at, report }: Visit) => {
  const { feedbackCategory, accomp_wrk_dtl: codes = [], ...fields } = report;
  const companions = store.workers.filter(({ code }) => codes.includes(code));
  return {
    ...fields,
    memKey: memberKey,
    user_id: by,
    visitedBy: userName(store, by),
    visitDate: at,
    feedbackCategory: feedbackCategories
      .filter(({ code }) => feedbackCategory.includes(String(code)))
      // As text, although `fetchCategories` sends them as numbers.
      .map(({ code, text }) => ({ feedbackCategoryId: String(code), feedbackCategoryMsg: text })),
    accomp_wrk_dtl: companions.length
      ? companions.map(({ code, name, type, state, district }) => ({
          accompWrkId: code,
          accompWrkName: name,
          accompWrkType: type,
          accompWrkState: state,
          accompWrkDistrict: district,
        }))
      : null,
  };
};

export const stagnantMembersOperations: Operations = {
  'GET v1/stateWise-count': ({ store, user, query }) => ({
    data: areaCounts(store, user, areaOf(query)),
  }),
  'GET v1/reports/superadminAggregate': ({ store, user, query }) => ({
    data: [
      areaCounts(store, user, areaOf(query)).map(({ state, district, pin, ...counts }) => ({
        ...counts,
        state_name: state,
        district_name: district,
        pincode: pin,
      })),
    ],
  }),

  // Gives either the stagnant members on wishlists, or those on none.
  'GET v1/fetchStagnantData': (call) => {
    const { store, user, query } = call;
    const members = membersFor(
      call,
      (member) =>
        isStagnant(member) &&
        Boolean(wishlistOf(store, member.memberKey)) === Boolean(query.addedToWishlist) &&
        matchesFilter(member.fullName, query.memName, contains),
    );
    return {
      data: pageOf(members, query.pageNo, Math.min(query.pageLimit, LARGEST_PAGE)).map((member) =>
        stagnantRow(store, user, member),
      ),
    };
  },
  'GET v1/fetchVisitData': (call) => {
    const { store, user, query } = call;
    const members = membersFor(
      call,
      (member) =>
        visitsOf(store, member).some(isReportedIn(query)) &&
        matchesFilter(wishlistOf(store, member.memberKey)?.id, query.wishlistId, equals),
    );
    return { data: pageOf(members, query.pageNo).map((member) => visitedRow(store, user, member)) };
  },
  'GET v1/fetchVistedUsers': (call) => {
    const { store } = call;
    const visitors = membersFor(call, () => true)
      .flatMap((member) => visitsOf(store, member))
      .map(({ by }) => by);
    const rows = [...new Set(visitors)].map((id) => ({
      user_id: id,
      userName: userName(store, id),
    }));
    return { data: rows };
  },
  'POST v1/favourites/me/members': ({ store, user, body }) => {
    setFavourite(store, user, findMember(store, body.member));
    return { message: 'Added to favourites' };
  },
  'GET v1/checkStagnantStatus': ({ store, query }) => {
    const { memberKey } = findMember(store, query.memKey);
    const wishlist = wishlistOf(store, memberKey);
    const item = wishlistItems(store).find(
      (one) => one.memberKey === memberKey && one.wishlistId === wishlist?.id,
    );
    return { data: { wishlistName: wishlist?.title, addedBy: userName(store, item?.addedBy) } };
  },

  'GET v1/fetchWishlists': ({ store, user, query }) => {
    const holds = isOfKind(store, query);
    const lists = sharedWishlists(store, areaOf(query)).filter(
      (wishlist) =>
        matchesFilter(wishlist.title, query.searchString, contains) &&
        (!query.memKey ||
          itemsOf(store, wishlist).some(({ memberKey }) =>
            matchesFilter(memberKey, query.memKey),
          )) &&
        (!query.userId ||
          itemsOf(store, wishlist).some(({ addedBy }) => matchesFilter(addedBy, query.userId))),
    );
    const isPinned = ({ pinnedBy }: Wishlist) => Number(pinnedBy.includes(user.id));
    const sorted = lists.sort(
      (one, other) =>
        isPinned(other) - isPinned(one) || other.createdAt.localeCompare(one.createdAt),
    );
    const rows = pageOf(sorted, query.pageNo, query.pageLimit).map((wishlist) =>
      wishlistRow(store, user, wishlist, holds),
    );
    // For a PIN code the rows come one level deeper.
    return { data: query.pincode ? { data: rows } : rows };
  },
  'POST v1/createWishlist': ({ store, user, body }) => {
    const { uiState: state, uiDistrict: district, pincode: pin, wishlistName: title } = body;
    createWishlist(store, user, { kind: 'shared', title, state, district, pin });
    return { message: 'Wishlist created successfully' };
  },
  'PATCH v1/updateWishlistName': ({ store, body }) => {
    findWishlist(store, body.oldWishlistId).title = body.renameString;
    return { message: 'Wishlist renamed successfully' };
  },
  'POST v1/deleteWishlist': ({ store, body }) => {
    deleteWishlist(store, findWishlist(store, body.wishlistId));
    return { message: 'Wishlist deleted successfully' };
  },
  'POST v1/pinUnpin/wishlist': ({ store, user, body }) => {
    const wishlist = findWishlist(store, body.wishlistId);
    const isPinned = wishlist.pinnedBy.includes(user.id);
    const others = wishlist.pinnedBy.filter((id) => id !== user.id);
    wishlist.pinnedBy = isPinned ? others : [...others, user.id];
    return { message: isPinned ? 'Wishlist unpinned' : 'Wishlist pinned' };
  },
  'GET v1/fetchAllWishlistUsers': ({ store, query }) => ({
    data: contributorsOf(store, sharedWishlists(store, areaOf(query))),
  }),
  'GET v1/fetchContributersOfWishlist': ({ store, query }) => ({
    data: contributorsOf(store, [findWishlist(store, query.wishlistId)]),
  }),

  'GET v1/fetchWishlistItems': ({ store, user, query }) => {
    const holds = isOfKind(store, query);
    const { isReached, isVisited } = query;
    const rows = itemsOf(store, findWishlist(store, query.wishlistId))
      .filter(({ addedBy }) => matchesFilter(addedBy, query.userId))
      .map(({ memberKey, addedBy }) => ({ member: findMember(store, memberKey), addedBy }))
      .filter(({ member }) => holds(member))
      .map(({ member, addedBy }) => itemRow(store, user, member, addedBy))
      .filter(
        (row) =>
          matchesFilter(row.dikshyarthi_name, query.dikshyarthiName, contains) &&
          matchesFilter(row.SL_NO, query.memKeyFilter, contains) &&
          matchesFilter(row.updatedAddress ?? row.permanent_address, query.address, contains) &&
          (isReached === undefined || Boolean(row.touchUserId) === (isReached === '1')) &&
          (isVisited === undefined || row.visit_count > 0 === (isVisited === '1')),
      );
    return { data: pageOf(rows, query.pageNo, query.pageLimit) };
  },
  'POST v1/addToWishlist': ({ store, user, body }) => {
    addToWishlist(store, user, findWishlist(store, body.wishlistId), body.memKeys);
    return { message: 'Added to wishlist successfully' };
  },
  'POST v1/deleteWishlistItem': ({ store, body }) => {
    removeFromWishlist(store, findWishlist(store, body.wishlistId), body.memKeysToDelete);
    return { message: 'Removed from the wishlist' };
  },
  'GET v1/wishlist/defaulter-member-contact': ({ store, query }) => ({
    data: { value: findMember(store, query.memKey).contactNumber },
  }),

  'GET v1/fetchCategories': () => ({
    data: feedbackCategories.map(({ code, text }) => ({ feedbackCd: code, feedbackMsg: text })),
  }),
  'GET v1/fetchVisitHistory': ({ store, query }) => ({
    data: visitsOf(store, findMember(store, query.memKey)).map((visit) => visitRow(store, visit)),
  }),
  'POST v1/addVisitData': ({ store, user, body }) => {
    recordVisit(store, user, body.memKey, body);
    return { message: 'Visit recorded' };
  },
  'PATCH v1/updateVisitData': ({ store, user, body }) => {
    rewriteVisit(store, user, body.memKey, body);
    return { message: 'Visit updated' };
  },
  'GET v1/wishlist/visit-member-contact': ({ store, query }) => ({
    data: findMember(store, query.memKey).contactNumber,
  }),
};
