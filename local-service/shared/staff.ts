import { isWithin, type Area } from '../areas';
import type { Store } from '../store';
import { nameOf, type Level, type User } from '../users';

export const findUser = (store: Store, id?: number | null) =>
  store.users.find((user) => user.id === id);

export const userName = (store: Store, id?: number | null) => {
  const user = findUser(store, id);
  return user && nameOf(user);
};

/** Users of one level within the area. Those of a whole state don't count for a district. */
export const staffIn = (store: Store, level: Level, area: Area) =>
  store.users.filter(
    (user) => user.level === level && user.areas.some((own) => isWithin(own, area)),
  );

/** Whether a user works where the viewer does. "Manage User" and reports show only such users. */
export const isUnder =
  (viewer: User) =>
  ({ areas }: User) =>
    !viewer.areas.length || areas.some((own) => viewer.areas.some((may) => isWithin(own, may)));
