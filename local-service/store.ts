import { createDice, type Dice } from './dice';
import type { Registry } from './records';
import { createRegistry } from './registry';
import { createUsers, type User } from './users';

/** What one running service knows. Features keep their own records with `defineRecords`. */
export type Store = Registry & {
  users: User[];
  /** Tells whoever runs the service what it would send by phone or e-mail. */
  announce: (text: string) => void;
};

const kinds: ((store: Store) => unknown)[] = [];

/**
 * Records of one kind. The function that this returns gives a service's list of them, to be read
 * and changed in place. Samples are made when the service starts, with dice of their own.
 */
export function defineRecords<Item>(
  name: string,
  makeSamples: (store: Store, dice: Dice) => Item[] = () => [],
) {
  const lists = new WeakMap<Store, Item[]>();
  const listOf = (store: Store): Item[] => {
    const list = lists.get(store) ?? makeSamples(store, createDice(name));
    lists.set(store, list);
    return list;
  };
  kinds.push(listOf);
  return listOf;
}

export function createStore(members: number): Store {
  const users = createUsers();
  const store = { users, announce: () => {}, ...createRegistry(members, users) };
  kinds.forEach((listOf) => listOf(store));
  return store;
}

/**
 * Finds a record by an index instead of a scan. The key must never change: the index is rebuilt
 * only when the list's length changes.
 */
export function finderBy<Item>(keyOf: (item: Item) => string | number) {
  const indexes = new WeakMap<Item[], Map<string, Item>>();
  return (list: Item[], key: unknown): Item | undefined => {
    let index = indexes.get(list);
    if (index?.size !== list.length) {
      index = new Map(list.map((item) => [String(keyOf(item)), item]));
      indexes.set(list, index);
    }
    return index.get(String(key).trim());
  };
}

export const nextId = (records: { id: number }[]) =>
  records.reduce((highest, { id }) => Math.max(highest, id), 0) + 1;

/** Removes records in place, since features hold the same array. */
export function removeRecords<Item>(records: Item[], test: (record: Item) => boolean) {
  const kept = records.filter((record) => !test(record));
  records.splice(0, records.length, ...kept);
}
