import { areaOf, count, figuresByArea, type Area } from '../../areas';
import { today } from '../../days';
import type { Operations } from '../../operation';
import { masked, philNameOf } from '../../shared/members';
import { familyMerges, isApproved } from '../../shared/merges';
import {
  isAssigned,
  isMissing,
  isPending,
  isUpdated,
  itemsOf,
  philRecordsIn,
  philWishlists,
  type Found,
} from '../../shared/phil-records';
import { staffIn } from '../../shared/staff';
import type { Store } from '../../store';
import type { User } from '../../users';
import { byLevel } from './levels';

const isFoundOnly = (record: Found) => Boolean(record.member) && !isUpdated(record);

/** Whether a merge of a person's family code was requested, and whether it was approved. */
function familyMergesOf(store: Store) {
  const requests = familyMerges(store);
  const among = (merges: typeof requests) => {
    const codes = new Set(merges.map(({ memberCode }) => memberCode));
    return ({ person }: Found) => codes.has(person.code);
  };
  return { isRequested: among(requests), isMerged: among(requests.filter(isApproved)) };
}

const workOf = (store: Store, user: User, userId: unknown, area: Area) =>
  philRecordsIn(store, user, area).filter(({ work }) => work.assignedTo === Number(userId));

/** A worker's wishlists, each with the records on which he still has to work. */
function listsOf(store: Store, user: User, userId: unknown, area: Area) {
  const pending = workOf(store, user, userId, area).filter(isPending);
  return philWishlists(store)
    .filter(({ owner }) => owner === Number(userId))
    .map((list) => {
      const codes = itemsOf(store, list);
      return { ...list, items: pending.filter(({ person }) => codes.includes(person.code)) };
    });
}

export const philWorkOperations: Operations = {
  'GET v1/reports/phil-data/area-wise': (call) => {
    const { store, user } = call;
    const works = philRecordsIn(store, user);
    const { isRequested, isMerged } = familyMergesOf(store);
    const isToday = ({ member }: Found) => member?.updatedAt?.startsWith(today());
    const rows = byLevel(call, (area) =>
      figuresByArea(user, area, works, ({ person }) => person, {
        total: (all) => all.length,
        unassigned: count((work: Found) => !isAssigned(work)),
        assigned: count(isAssigned),
        serialNoFound: count(({ member }: Found) => member),
        totalRemaining: count((work: Found) => isAssigned(work) && isPending(work)),
        kxUpdated: count(isUpdated),
        assignedKXupdated: count((work: Found) => isAssigned(work) && isUpdated(work)),
        todayKXUpdated: count(
          (work: Found) => isAssigned(work) && isUpdated(work) && isToday(work),
        ),
        kxnfAdded: count(isMissing),
        todayKXNFAdded: count(({ person }: Found) => person.notFoundAt?.startsWith(today())),
        kxMergeReq: count(isRequested),
        kxMerged: count(isMerged),
      }),
    );
    return {
      data: rows.map(({ country, state, district, ...counts }) => ({
        countryName: country,
        stateName: state,
        districtName: district,
        ...counts,
      })),
    };
  },
  'GET v1/reports/phil-wishlist-report/user-wise': ({ store, user, query }) => {
    const area = areaOf(query);
    const { isRequested, isMerged } = familyMergesOf(store);
    return {
      data: staffIn(store, 'fw', area).map(({ id, email }) => {
        const works = workOf(store, user, id, area);
        const lists = listsOf(store, user, id, area);
        const pending = works.filter(isPending).length;
        const added = lists.reduce((sum, { items }) => sum + items.length, 0);
        return {
          user_id: id,
          user_email_id: email,
          total_assign_data: works.length,
          assigned_pending: pending,
          tot_wishlist: lists.length,
          tot_added_to_wl_from_pending: added,
          not_added_to_wl_from_pending: pending - added,
          assigned_kx_updated: works.filter(isUpdated).length,
          assigned_kxnf_added: works.filter(isMissing).length,
          assigned_srno_fnd_kx_not_updated: works.filter(isFoundOnly).length,
          assigned_not_initiated: works.filter(({ work }) => work.outcome === 'ni').length,
          assigned_merg_req: works.filter(isRequested).length,
          assigned_merg_approved: works.filter(isMerged).length,
        };
      }),
    };
  },
  'GET v1/phil/wishlists/:userId': ({ store, user, path, query }) => {
    const lists = listsOf(store, user, path.userId, { state: query.uiState });
    if (!query.wid) {
      return {
        data: lists.map(({ id, title, items }) => ({ id, title, item_count: items.length })),
      };
    }
    const items = lists.find(({ id }) => id === Number(query.wid))?.items ?? [];
    return {
      data: items.map(({ person, member }) => ({
        fc: person.familyCode,
        serialNo: member?.memberKey ?? null,
        mNm: philNameOf(person),
        contact: masked(person.contactNumber) ?? null,
        rNm: member?.ritwikName ?? null,
        livDate: person.lastOffering ?? null,
        pin: person.pin ?? null,
        addr: person.address,
      })),
    };
  },
};
