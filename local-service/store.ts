import { createRegistry, type Registry } from './registry';
import { createUsers, type User } from './users';

/** What the service keeps while it runs. Each feature adds its own records. */
export type Store = Registry & {
  users: User[];
};

export const createStore = (members: number): Store => ({
  users: createUsers(),
  ...createRegistry(members),
});
