import { getRows } from '@/api/client';
import { URLS } from '@/api/urls';
import { allCapsToTitleCase } from '@/common/text';

import { getStateCode } from '../areas/states';

/** A ritwik as the list for pickers names him. */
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

/** A worker as the list for pickers names him; forms send the chosen ones back whole. */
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
  /** What narrowing on the phone looks at. */
  keys: (keyof Person & string)[];
  describe: (person: Person) => { name: string; type?: string; place: string };
};

export const placeText = (place: string | undefined, state: string | undefined) =>
  place || state ? `(${place ?? ''}${state ? `, ${getStateCode(state)}` : ''})` : '';

export const ritwiks: PeopleList<RitwikSuggestion> = {
  find: (searchString, signal) =>
    getRows<RitwikSuggestion>(URLS.getRitwickModifiedURL, {
      path: { searchString },
      signal,
    }),
  keys: ['wfn', 'rc', 'st', 'dst'],
  describe: ({ wfn, pt, st, dst }) => ({
    name: wfn,
    type: pt,
    place: placeText(allCapsToTitleCase(dst), st),
  }),
};

export const workers: PeopleList<WorkerListItem> = {
  find: (searchWK, signal) =>
    getRows<WorkerListItem>(URLS.WorkerListURL, {
      path: { searchWK },
      signal,
    }),
  keys: ['fullName', 'ritwikCode', 'state', 'district'],
  describe: ({ fullName, workerType, state, district, address }) => ({
    name: fullName,
    type: workerType,
    place: placeText(address || allCapsToTitleCase(district), state),
  }),
};
