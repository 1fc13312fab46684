import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Rule } from '@/common/rules';
import { allCapsToTitleCase } from '@/common/text';

import { getStateCode } from '../areas/states';

/** A ritwik in the list for pickers. */
export type RitwikSuggestion = {
  /** The full name. */
  wfn: string;
  /** The ritwik code. */
  rc: string;
  /** The worker type. */
  pt?: string;
  /** State and district, in capitals. */
  st?: string;
  dst?: string;
};

/** A worker in the list for pickers. Forms send the chosen workers back with all these fields. */
export type WorkerListItem = {
  fullName: string;
  ritwikCode: string;
  workerType?: string;
  /** State and district, in capitals. */
  state?: string;
  district?: string;
  address?: string;
};

/** A list of people that the service searches by the first letters of a name. */
export type PeopleList<Person> = {
  find: (letters: string, signal: AbortSignal) => Promise<Person[]>;
  /** The fields that are searched when the list is narrowed on the phone. */
  keys: (keyof Person & string)[];
  describe: (person: Person) => {
    name: string;
    type?: string;
    place: string;
    /** Shown only when two people look the same in the list. */
    code?: string | null;
  };
};

/** Tells why a form doesn't accept a name that was typed but not picked. */
export const NOT_PICKED = 'Please search and select worker from sheet';

/** For the text of a `WorkersField`: refuses a name that was typed but not picked. */
export const workerRule = <Data>(field: keyof Data) =>
  ({
    field,
    test: (typed: unknown) => !String(typed ?? '').trim(),
    message: NOT_PICKED,
  }) as Rule<Data>;

/** Capitals and double blanks don't count. */
const plain = (name?: string | null) => (name ?? '').trim().replace(/\s+/g, ' ').toUpperCase();

export const sameName = (one: string, other: string) => plain(one) === plain(other);

type Described = ReturnType<PeopleList<unknown>['describe']>;

export const readAs = ({ name, type, place }: Described) => plain(`${name} ${type} ${place}`);

/** The descriptions that several people share: only their codes tell these people apart. */
export function readAlike<Person>(found: readonly Person[], { describe }: PeopleList<Person>) {
  const seen = new Set<string>();
  const readings = found.map((one) => readAs(describe(one)));
  return new Set(readings.filter((reading) => seen.has(reading) || !seen.add(reading)));
}

export const placeText = (place: string | undefined, state: string | undefined) =>
  place || state ? `(${place ?? ''}${state ? `, ${getStateCode(state)}` : ''})` : '';

export const ritwiks: PeopleList<RitwikSuggestion> = {
  find: (searchString, signal) =>
    getRows<RitwikSuggestion>(URLS.getRitwickModifiedURL, {
      path: { searchString },
      signal,
    }),
  keys: ['wfn', 'rc', 'st', 'dst'],
  describe: ({ wfn, rc, pt, st, dst }) => ({
    name: wfn,
    type: pt,
    place: placeText(allCapsToTitleCase(dst), st),
    code: rc,
  }),
};

export const workers: PeopleList<WorkerListItem> = {
  find: (searchWK, signal) =>
    getRows<WorkerListItem>(URLS.WorkerListURL, {
      path: { searchWK },
      signal,
    }),
  keys: ['fullName', 'ritwikCode', 'state', 'district'],
  describe: ({ fullName, ritwikCode, workerType, state, district, address }) => ({
    name: fullName,
    type: workerType,
    place: placeText(address || allCapsToTitleCase(district), state),
    code: ritwikCode,
  }),
};
