import { addDays, isBetween, now, today } from '../days';
import { matchesFilter } from '../lists';
import type { Member } from '../records';
import { defineRecords, nextId, type Store } from '../store';
import type { User } from '../users';
import { addressOf, findMember, isDefaulter, lapseOf } from './members';

/** A worker spoke with a defaulter on the spot. */
type Reach = {
  id: number;
  memberKey: number;
  by: number;
  at: string;
  notes: string;
  lat: string;
  long: string;
};

export const reaches = defineRecords('reaches', (store, { pick, chance, upTo }): Reach[] => {
  const workers = store.users.filter(({ level }) => level === 'fw');
  const samples: Reach[] = [];
  for (const member of store.members) {
    const lapse = lapseOf(store, member);
    const { district } = addressOf(member);
    const here = workers.filter(({ areas: [area] }) => area?.district === district);
    if (!lapse || !here.length || chance(lapse.until ? 0.2 : 0.7)) continue;
    const { since, until = today() } = lapse;
    const days = (Date.parse(until) - Date.parse(since)) / 86_400_000;
    samples.push({
      id: samples.length + 1,
      memberKey: member.memberKey,
      by: pick(here).id,
      at: `${addDays(since, upTo(days))}T15:00:00.000Z`,
      notes: 'SPOKE AT HOME',
      lat: '23.4058',
      long: '88.4907',
    });
  }
  return samples;
});

/** All times that a member was reached since his offerings stopped. */
export function reachesOf(store: Store, member: Member) {
  const lapse = lapseOf(store, member);
  return reaches(store).filter(
    ({ memberKey, at }) => lapse && memberKey === member.memberKey && at >= lapse.since,
  );
}

/** "SPR", "JK", "ADJ", or "NON-WORKER" for a user who is no ritwik. */
const roleTypeOf = (store: Store, id: number) => {
  const code = store.users.find((user) => user.id === id)?.ritwikCode;
  return store.workers.find((worker) => worker.code === code)?.type ?? 'NON-WORKER';
};

type Counted = { roles?: string; start?: string; end?: string; userId?: unknown };

/** Gives those reaches of a member that a report counts: by role types, days, and one user. */
export const countedReaches =
  (store: Store, { roles, start, end, userId }: Counted) =>
  (member: Member) =>
    reachesOf(store, member).filter(
      ({ by, at }) =>
        (!roles || roles.split(',').includes(roleTypeOf(store, by))) &&
        isBetween(at, start, end) &&
        matchesFilter(by, userId),
    );

/** Tests for the members behind the two figures of a report, by the names that the app asks for. */
export function reachTests(store: Store, counted: Counted) {
  const countedOf = countedReaches(store, counted);
  const isCounted = (member: Member) => countedOf(member).length > 0;
  return {
    REACHED: (member: Member) => isDefaulter(store, member) && isCounted(member),
    RESTORED: (member: Member) => isRestored(store, member) && isCounted(member),
  };
}

export const isReachedBy = (store: Store, user: User, member: Member) =>
  reachesOf(store, member).some(({ by }) => by === user.id);

/** A defaulter who was reached and has made an offering again. */
export const isRestored = (store: Store, member: Member) =>
  lapseOf(store, member)?.endedBy === 'offering' && reachesOf(store, member).length > 0;

export function reachMember(
  store: Store,
  user: User,
  memberKey: unknown,
  { notes, lat, long }: Pick<Reach, 'notes' | 'lat' | 'long'>,
) {
  const member = findMember(store, memberKey);
  const reach = { memberKey: member.memberKey, by: user.id, at: now(), notes, lat, long };
  reaches(store).push({ id: nextId(reaches(store)), ...reach });
}
