import { areaOf, count, figuresOf, isSeenBy, pinOf, type Area } from '../../areas';
import { addDays, today } from '../../days';
import { matchesFilter } from '../../lists';
import type { Call, Operations } from '../../operation';
import { statusCode, type Member } from '../../records';
import { areaCounts } from '../../shared/area-counts';
import {
  addressOf,
  isDefaulter,
  isStagnant,
  lapseChanges,
  lapseOf,
  memberFigures,
  membersIn,
  periodOf,
  type Period,
} from '../../shared/members';
import { countedReaches, reachTests } from '../../shared/reaches';
import { findUser, userName } from '../../shared/staff';
import { visitsOf } from '../../shared/visits';
import {
  findWishlist,
  sharedWishlists,
  wishlistItems,
  type WishlistItem,
} from '../../shared/wishlists';
import type { Store } from '../../store';
import { nameOf, type User } from '../../users';
import { byLevel, distinct } from './levels';

/** Something that a user did for a member. */
type Deed = { by: number; member: Member };

/** A row for each user and each PIN code in which he did something. */
function byUserAndPin<One extends Deed>(
  store: Store,
  deeds: One[],
  row: (user: User, area: Area, deeds: One[]) => object,
) {
  const groups = new Map<string, One[]>();
  for (const deed of deeds) {
    const key = `${deed.by} ${pinOf(addressOf(deed.member))}`;
    groups.set(key, [...(groups.get(key) ?? []), deed]);
  }
  return [...groups.values()].map((own) => {
    const home = addressOf(own[0].member);
    const { state, district } = home;
    return row(findUser(store, own[0].by)!, { state, district, pin: pinOf(home) }, own);
  });
}

/** Whether a report shows users: for a district it does, unless `mode` asks for its PIN codes. */
const wantsUsers = ({ uiDistrict, mode }: Call['query'], userMode: string) =>
  Boolean(uiDistrict) && (mode === undefined || mode === userMode);

/** The items of all shared wishlists, by the member's serial number. */
function sharedItems(store: Store) {
  const shared = new Set(sharedWishlists(store, {}).map(({ id }) => id));
  const items = wishlistItems(store).filter(({ wishlistId }) => shared.has(wishlistId));
  return new Map(items.map((item) => [item.memberKey, item]));
}

function stagnantReport(call: Call) {
  const { store, user, query } = call;
  const items = sharedItems(store);
  const isListed = ({ memberKey }: Member) => items.has(memberKey);
  const isWaiting = ({ member }: { member: Member }) => isStagnant(member);
  const listed = () =>
    membersIn(store, user, areaOf(query)).flatMap((member) => {
      const item = items.get(member.memberKey);
      return item ? [{ by: item.addedBy, member, item }] : [];
    });
  const counts = (own: { member: Member; item: WishlistItem }[]) => ({
    totalWishlist: distinct(own.map(({ item }) => item.wishlistId)),
    addedToWishlist: own.length,
    wishlistFWPending: own.filter(isWaiting).length,
  });

  if (query.userId) {
    const own = listed().filter(({ by }) => matchesFilter(by, query.userId));
    return [...new Set(own.map(({ item }) => item.wishlistId))].map((id) => {
      const { title, pin } = findWishlist(store, id);
      const { totalWishlist, ...held } = counts(own.filter(({ item }) => item.wishlistId === id));
      return { wishlistId: id, wishlistName: title, pin, ...held };
    });
  }
  if (wantsUsers(query, '2')) {
    return byUserAndPin(store, listed(), (worker, area, own) => ({
      userId: worker.id,
      userName: nameOf(worker),
      emailId: worker.email,
      ...area,
      ...counts(own),
    }));
  }
  return byLevel(call, (area) =>
    memberFigures(store, user, area, {
      totalStagnant: count(isStagnant),
      totalUser: (members) =>
        distinct(members.filter(isListed).map(({ memberKey }) => items.get(memberKey)!.addedBy)),
      addedToWishlist: count(isListed),
      notAddedToWishlist: count((member: Member) => isStagnant(member) && !isListed(member)),
      wishlistFWPending: count((member: Member) => isListed(member) && isStagnant(member)),
    }).map((row) => ({ ...row, totalWishlist: sharedWishlists(store, row).length })),
  );
}

function visitReport(call: Call) {
  const { store, user, query } = call;
  const visitsTo = (members: Member[]) =>
    members.flatMap((member) => visitsOf(store, member).map((visit) => ({ ...visit, member })));

  if (wantsUsers(query, '3')) {
    return byUserAndPin(
      store,
      visitsTo(membersIn(store, user, areaOf(query))),
      (visitor, area, own) => ({
        visitorId: visitor.id,
        visitorName: nameOf(visitor),
        visitorEmailId: visitor.email,
        visitorContactNo: visitor.profile.contact_number,
        ...area,
        totalVisited: own.length,
        totalPinVisited: 1,
      }),
    );
  }
  return byLevel(call, (area) =>
    memberFigures(store, user, area, {
      totalVisitors: (members) => distinct(visitsTo(members).map(({ by }) => by)),
      totalVisited: count((member: Member) => visitsOf(store, member).length),
      totalNotVisitsed: count(
        (member: Member) => isStagnant(member) && !visitsOf(store, member).length,
      ),
      dailyVisitors: (members) =>
        distinct(
          visitsTo(members)
            .filter(({ at }) => at.startsWith(today()))
            .map(({ by }) => by),
        ),
      totalAccompWorkers: (members) =>
        distinct(visitsTo(members).flatMap(({ report }) => report.accomp_wrk_dtl ?? [])),
    }),
  );
}

function reachReport(call: Call) {
  const { store, user, query } = call;
  const countedOf = countedReaches(store, query);
  const { REACHED: isReached, RESTORED: isBack } = reachTests(store, query);
  const reachesTo = (members: Member[]) =>
    members
      .filter((member) => isReached(member) || isBack(member))
      .flatMap((member) => countedOf(member).map((reach) => ({ ...reach, member })));

  if (query.uiDistrict && query.mode === '2') {
    const deeds = reachesTo(membersIn(store, user, areaOf(query)));
    const rowOf = (worker: User, area: Area, own: Deed[]) => ({
      userId: worker.id,
      userName: nameOf(worker),
      emailId: worker.email,
      state: area.state,
      district: area.district,
      pincode: area.pin ?? null,
      reached: distinct(own.map(({ member }) => member).filter(isReached)),
      restored: distinct(own.map(({ member }) => member).filter(isBack)),
    });
    return [...new Set(deeds.map(({ by }) => by))].flatMap((id) => {
      const own = deeds.filter(({ by }) => by === id);
      const { state, district } = addressOf(own[0].member);
      return [
        rowOf(findUser(store, id)!, { state, district }, own),
        ...byUserAndPin(store, own, rowOf),
      ];
    });
  }
  return byLevel(call, (area) =>
    memberFigures(store, user, area, {
      defaulters: count((member: Member) => isDefaulter(store, member)),
      reached: count(isReached),
      restored: count(isBack),
      totalUniqueUsers: (members) => distinct(reachesTo(members).map(({ by }) => by)),
    }).map(({ pin, ...row }) => ({ ...row, pincode: pin })),
  );
}

/** How the number of defaulters changed in a period, and why. */
function changes(store: Store, members: Member[], period: Period) {
  const lapses = members.flatMap((member) => lapseOf(store, member) ?? []);
  const openOn = (day: string) =>
    lapses.filter(({ since, until }) => since <= day && (!until || until > day)).length;
  const countOf = (change: keyof typeof lapseChanges) =>
    lapses.filter((lapse) => lapseChanges[change](lapse, period)).length;
  const [before, after] = [openOn(period.start), openOn(period.end)];
  return {
    openingDefaultersCount: before,
    newlyAdded: countOf('added'),
    cleared: countOf('offering'),
    netChange: after - before,
    totalDefaulters: after,
    clearedByFlag: countOf('office'),
    clearedByStatus: countOf('standing'),
  };
}

const MONTH = 30;

function dynamicsReport(call: Call) {
  const { store, user, query } = call;
  const { start, end } = periodOf(query);
  const area = areaOf(query);
  if (area.pin) {
    const members = membersIn(store, user, area);
    const days: string[] = [];
    for (let day = start; day < end; day = addDays(day, MONTH)) days.push(day);
    return days.map((day, index) => {
      const last = days[index + 1] ?? end;
      const { state, district, pin } = area;
      const place = { state, district, pincode: pin, reportDate: last };
      return { ...place, ...changes(store, members, { start: day, end: last }) };
    });
  }
  return byLevel(call, (below) => {
    const all = (members: Member[]) => changes(store, members, { start, end });
    return memberFigures(store, user, below, { all }).map(({ pin, all: figures, ...row }) => ({
      ...row,
      pincode: pin,
      ...figures,
    }));
  });
}

export const memberReportOperations: Operations = {
  'GET v2/stateWise-count': (call) => {
    const { store, user } = call;
    return { data: byLevel(call, (area) => areaCounts(store, user, area)) };
  },
  'GET v1/reports/fetchStagnantReport': (call) => ({ data: stagnantReport(call) }),
  'GET v1/reports/visit': (call) => ({ data: visitReport(call) }),
  'GET v1/report/reach': (call) => ({ data: reachReport(call) }),
  'GET v1/report/defaulter/dynamics': (call) => ({ data: dynamicsReport(call) }),
  'GET v1/reports/fetchRejectedReport': ({ store, user, query }) => {
    const members = membersIn(store, user, areaOf(query));
    const refused = (status: 'DA Rejected' | 'SU Rejected') =>
      count(({ recordStatus }: Member) => recordStatus === statusCode(status));
    const workers = [...new Set(members.map(({ updatedBy }) => updatedBy))];
    const rows = workers
      .filter((id) => id)
      .map((id) => ({
        userId: id,
        user_name: userName(store, id),
        ...figuresOf(
          members.filter(({ updatedBy }) => updatedBy === id),
          { da_rejected: refused('DA Rejected'), su_rejected: refused('SU Rejected') },
        ),
      }));
    return { data: rows.filter((row) => row.da_rejected + row.su_rejected > 0) };
  },
  'GET v1/reports/IVDeposit': ({ store, user, query }) => {
    const isSeen = isSeenBy(user, query);
    const givers = store.philPersons.filter((person) => person.lastOffering && isSeen(person));
    const level = query.district ? 'pin' : query.state ? 'district' : 'state';
    const places = [...new Set(givers.map((person) => person[level]))].sort();
    return {
      data: places.map((place) => {
        const here = givers.filter((person) => person[level] === place);
        const { state, district } = here[0];
        return {
          states: state,
          districs: level === 'state' ? undefined : district,
          pincode: level === 'pin' ? (place ?? 'UNKNOWN') : undefined,
          totalFcs: distinct(here.map(({ familyCode }) => familyCode)),
        };
      }),
    };
  },
};
