import { createUsers, type User } from './users';

/** What the service keeps while it runs. Each feature adds its own records. */
export type Store = {
  users: User[];
};

export const createStore = (): Store => ({ users: createUsers() });
