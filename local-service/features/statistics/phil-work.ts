import { count, figuresByArea, isWithin, type Area } from '../../areas';
import { today } from '../../days';
import type { Operations } from '../../operation';
import type { Member, PhilPerson } from '../../records';
import { isMerged, isStagnant, masked } from '../../shared/members';
import { staffIn } from '../../shared/staff';
import type { Store } from '../../store';
import type { User } from '../../users';
import { byLevel } from './levels';

/** A phil record with what became of it. */
type Work = { person: PhilPerson; member?: Member; assignee?: number };

const isUpdated = ({ member }: Work) => Boolean(member && !isStagnant(member));
const isMissing = ({ person }: Work) => person.notFoundBy !== undefined;
const isAssigned = ({ assignee }: Work) => assignee !== undefined;
const isPending = (work: Work) => !isUpdated(work) && !isMissing(work);
const isFoundOnly = (work: Work) => Boolean(work.member) && !isUpdated(work);

/** Two of three phil records are assigned to a field worker of their district. */
function workIn(store: Store, area: Area = {}): Work[] {
  const members = new Map(
    store.members.filter((member) => !isMerged(member)).map((member) => [member.memCode, member]),
  );
  const staff = new Map<string, User[]>();
  return store.philPersons
    .filter((person) => isWithin(person, area))
    .map((person) => {
      const { state, district } = person;
      const key = `${state} ${district}`;
      const here = staff.get(key) ?? staffIn(store, 'fw', { state, district });
      staff.set(key, here);
      const number = Number(person.code);
      const assignee = number % 3 ? here[number % here.length]?.id : undefined;
      return { person, member: members.get(person.code), assignee };
    });
}

const workOf = (store: Store, userId: unknown, area: Area) =>
  workIn(store, area).filter(({ assignee }) => assignee === Number(userId));

/** A worker keeps one list for each PIN code, of the records that still wait for him. */
function listsOf(store: Store, userId: unknown, area: Area) {
  const pending = workOf(store, userId, area).filter(isPending);
  const pins = [...new Set(pending.map(({ person }) => person.pin))].filter(Boolean).sort();
  return pins.map((pin, index) => ({
    id: index + 1,
    title: `PIN ${pin}`,
    items: pending.filter(({ person }) => person.pin === pin),
  }));
}

export const philWorkOperations: Operations = {
  'GET v1/reports/phil-data/area-wise': (call) => {
    const { store, user } = call;
    const works = workIn(store);
    const isToday = ({ member }: Work) => member?.updatedAt?.startsWith(today());
    const rows = byLevel(call, (area) =>
      figuresByArea(user, area, works, ({ person }) => person, {
        total: (all) => all.length,
        unassigned: count((work: Work) => !isAssigned(work)),
        assigned: count(isAssigned),
        serialNoFound: count(({ member }: Work) => member),
        totalRemaining: count((work: Work) => isAssigned(work) && isPending(work)),
        kxUpdated: count(isUpdated),
        assignedKXupdated: count((work: Work) => isAssigned(work) && isUpdated(work)),
        todayKXUpdated: count((work: Work) => isAssigned(work) && isUpdated(work) && isToday(work)),
        kxnfAdded: count(isMissing),
        todayKXNFAdded: () => 0,
        kxMergeReq: () => 0,
        kxMerged: () => 0,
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
  'GET v1/reports/phil-wishlist-report/user-wise': ({ store, query }) => {
    const area = { state: query.uiState, district: query.uiDistrict };
    return {
      data: staffIn(store, 'fw', area).map(({ id, email }) => {
        const works = workOf(store, id, area);
        const lists = listsOf(store, id, area);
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
          assigned_not_initiated: 0,
          assigned_merg_req: 0,
          assigned_merg_approved: 0,
        };
      }),
    };
  },
  'GET v1/phil/wishlists/:userId': ({ store, path, query }) => {
    const lists = listsOf(store, path.userId, { state: query.uiState });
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
        mNm: `${person.name} ${person.surname}`,
        contact: masked(person.contactNumber) ?? null,
        rNm: member?.ritwikName ?? null,
        livDate: person.lastOffering ?? null,
        pin: person.pin ?? null,
        addr: person.address,
      })),
    };
  },
};
