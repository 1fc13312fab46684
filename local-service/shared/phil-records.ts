import { isSeenBy, type Area } from '../areas';
import { daysAgo } from '../days';
import type { Member, PhilPerson } from '../records';
import { samples } from '../registry';
import { defineRecords, finderBy, removeRecords, type Store } from '../store';
import type { User } from '../users';
import { findPerson, isMerged, isStagnant } from './members';
import { staffIn } from './staff';

/** The work on one phil record: finding the member's record that belongs to it. */
type PhilWork = {
  code: string;
  /** The field worker who is to find it. */
  assignedTo?: number;
  /** A lock: the user who has the record open. Others can't change it meanwhile. */
  lockedBy?: number;
  /** There is no record to be found: the person lives abroad, or was never initiated. */
  outcome?: 'oc' | 'ni';
};

export type PhilWishlist = {
  id: number;
  title: string;
  state: string;
  district: string;
  owner: number;
  createdAt: string;
  /** Who is asked to take it over. */
  offeredTo?: number;
};

type Listed = { wishlistId: number; code: string };
type Liked = { userId: number; code: string };

/** Two of three records have a worker of their district; colleague@ has an unassigned one open. */
const works = defineRecords('phil work', (store): PhilWork[] => {
  const staff = new Map<string, User[]>();
  const all = store.philPersons.map(({ code, state, district }): PhilWork => {
    const here = staff.get(district) ?? staffIn(store, 'fw', { state, district });
    staff.set(district, here);
    const number = Number(code);
    return { code, assignedTo: number % 3 ? here[number % here.length]?.id : undefined };
  });
  const colleague = store.users.find(({ email }) => email === 'colleague@kx.example');
  const [{ district }] = colleague!.areas;
  const isFree = ({ code, assignedTo }: PhilWork) => {
    const { familyCode, notFoundBy, ...person } = findPerson(store, code)!;
    const isHere = person.district === district && familyCode !== samples.family;
    return isHere && !assignedTo && !notFoundBy;
  };
  const free = all.find(isFree);
  if (free) free.lockedBy = colleague!.id;
  return all;
});

const workBy = finderBy<PhilWork>(({ code }) => code);

export function philWorkOf(store: Store, { code }: Pick<PhilPerson, 'code'>): PhilWork {
  const known = workBy(works(store), code);
  if (known) return known;
  const work = { code };
  works(store).push(work);
  return work;
}

/** A user has one record open at a time. */
export function lock(store: Store, user: User, work: PhilWork) {
  for (const other of works(store)) if (other.lockedBy === user.id) other.lockedBy = undefined;
  work.lockedBy = user.id;
}

/** The members who are matched with a phil record, by its code. */
export const matches = (store: Store) =>
  new Map(
    store.members
      .filter((member) => member.memCode && !isMerged(member))
      .map((member) => [member.memCode!, member]),
  );

/** A phil record with the work on it, and the member who was found for it. */
export type Found = { person: PhilPerson; work: PhilWork; member?: Member };

export function philRecordsIn(store: Store, user: User, area: Area = {}): Found[] {
  const isSeen = isSeenBy(user, area);
  const members = matches(store);
  return store.philPersons.filter(isSeen).map((person) => ({
    person,
    work: philWorkOf(store, person),
    member: members.get(person.code),
  }));
}

export const isMissing = ({ person }: Found) => person.notFoundBy !== undefined;
export const isClosed = (found: Found) => isMissing(found) || found.work.outcome !== undefined;
export const isUpdated = ({ member }: Found) => Boolean(member && !isStagnant(member));
export const isAssigned = ({ work }: Found) => work.assignedTo !== undefined;
/** Somebody still has to do something about it. */
export const isPending = (found: Found) => !isUpdated(found) && !isClosed(found);

const PINS_WITH_LIST = 2;

/** The records on which each worker still has to work. */
function toDo(store: Store) {
  const members = matches(store);
  const pending = works(store)
    .map((work): Found => {
      const person = findPerson(store, work.code)!;
      return { person, work, member: members.get(work.code) };
    })
    .filter((found) => isAssigned(found) && isPending(found));
  return (userId: number) => pending.filter(({ work }) => work.assignedTo === userId);
}

const titleOf = ({ person }: Found) => `PIN ${person.pin}`;

/** Each worker has lists for two PIN codes, and offers the second one to a colleague. */
export const philWishlists = defineRecords('phil wishlists', (store, { upTo }): PhilWishlist[] => {
  const pendingOf = toDo(store);
  const lists = store.users.flatMap(({ id, level, areas: [area] }) => {
    const { state, district } = area ?? {};
    if (level !== 'fw' || !state || !district) return [];
    const here = staffIn(store, 'fw', { state, district });
    const next = here[(here.findIndex((one) => one.id === id) + 1) % here.length];
    const titles = [...new Set(pendingOf(id).map(titleOf))].sort().slice(0, PINS_WITH_LIST);
    return titles.map((title, index) => ({
      title,
      state,
      district,
      owner: id,
      createdAt: `${daysAgo(upTo(90))}T08:00:00.000Z`,
      offeredTo: index && next.id !== id ? next.id : undefined,
    }));
  });
  return lists.map((list, index) => ({ ...list, id: index + 1 }));
});

export const philWishlistItems = defineRecords('phil wishlist items', (store): Listed[] => {
  const pendingOf = toDo(store);
  return philWishlists(store).flatMap(({ id, owner, title }) =>
    pendingOf(owner)
      .filter((found) => titleOf(found) === title)
      .map(({ work }) => ({ wishlistId: id, code: work.code })),
  );
});

export const philFavourites = defineRecords<Liked>('phil favourites');

/** Removes a record from all workers' lists, once nobody has to work on it any more. */
export function removeFromWorkLists(store: Store, code: string) {
  removeRecords(philWishlistItems(store), (item) => item.code === code);
  removeRecords(philFavourites(store), (item) => item.code === code);
}

/** Whether a record is on anybody's wishlist already, or among the user's favourites. */
export const isKept = (store: Store, user: User) => {
  const listed = new Set(philWishlistItems(store).map(({ code }) => code));
  const liked = philFavourites(store).filter(({ userId }) => userId === user.id);
  const kept = new Set([...listed, ...liked.map(({ code }) => code)]);
  return ({ person }: Found) => kept.has(person.code);
};

export const itemsOf = (store: Store, { id }: PhilWishlist) => {
  const codes = philWishlistItems(store).filter(({ wishlistId }) => wishlistId === id);
  return codes.map(({ code }) => code);
};
