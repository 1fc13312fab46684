import type { AccountStep } from './operations/accounts';
import type { Registry } from './records';
import { createRegistry } from './registry';
import { createUsers, type User } from './users';

/** What the service keeps while it runs. Each feature adds its own records. */
export type Store = Registry & {
  users: User[];
  accountSteps: AccountStep[];
  /** Tells whoever runs the service what it would send by phone or e-mail. */
  announce: (text: string) => void;
};

export const createStore = (members: number): Store => ({
  users: createUsers(),
  accountSteps: [],
  announce: () => {},
  ...createRegistry(members),
});
