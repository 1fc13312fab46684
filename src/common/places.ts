import { useEffect, useEffectEvent, useRef } from 'react';

import type { AddressAttribute } from '@/session/records';

export interface StateRow {
  stateName: string;
}

export interface DistrictRow {
  district_name: string;
}

/** The short answer to an Indian PIN code. */
export interface PincodeDetails {
  states?: string[];
  districts?: string[];
}

/** What a postal code resolves to: by state and district, the names of the post offices. */
export type PincodeLookup = Record<string, Record<string, { po?: string[] }>>;

export interface AddressSelection {
  state: string | null;
  district: string | null;
  po: string | null;
}

type Lookup = PincodeLookup | null | undefined;
type Name = string | null | undefined;

// A lookup may also hold texts, such as a "message": those have no names in them.
const namesIn = (record: unknown) =>
  record && typeof record === 'object' ? Object.keys(record) : [];

const statesIn = (lookup: Lookup, notStates: string[]) =>
  namesIn(lookup).filter((name) => !notStates.includes(name.toLowerCase()));

const NOT_STATES = ['states', 'status', 'message'];

const districtsIn = (lookup: Lookup, state: Name) => (state ? namesIn(lookup?.[state]) : []);

const officesIn = (lookup: Lookup, state: Name, district: Name) =>
  (state && district && lookup?.[state]?.[district]?.po) || [];

const only = (names: string[]) => (names.length === 1 ? names[0] : null);

/** The state with each level below it that leaves no choice. */
function withOnlyChoices(lookup: Lookup, state: string | null): AddressSelection {
  const district = only(districtsIn(lookup, state));
  return { state, district, po: only(officesIn(lookup, state, district)) };
}

/** Keeps the names that are there and fills each empty level that leaves no choice. */
export function fillEmptyLevels(lookup: Lookup, kept: Partial<AddressSelection>): AddressSelection {
  const state = kept.state || only(statesIn(lookup, NOT_STATES));
  const district = kept.district || only(districtsIn(lookup, state));
  return { state, district, po: kept.po || only(officesIn(lookup, state, district)) };
}

/** The names in a lookup, and what to fill in by itself after it. */
export function normalizeResponse(lookup: Lookup) {
  const states = statesIn(lookup, ['states']);
  const districts = states.map((state) => [state, districtsIn(lookup, state)] as const);
  const offices = districts.flatMap(([state, names]) =>
    names.map((district) => [`${state}||${district}`, officesIn(lookup, state, district)] as const),
  );
  return {
    states,
    districtsByState: Object.fromEntries(districts),
    posByStateDistrict: Object.fromEntries(offices),
    preselect: withOnlyChoices(lookup, only(states)),
  };
}

const preferred = (names: string[], liked: Name) =>
  liked && names.includes(liked) ? liked : only(names);

function officeOf(lookup: Lookup, state: Name, district: Name, like?: Partial<AddressSelection>) {
  const alike = like?.state === state && like?.district === district;
  return preferred(officesIn(lookup, state, district), alike ? like?.po : null);
}

/**
 * The choices of an address block, and what each choice fills in with it: the only name below it,
 * or that of an address to be `like`, where the lookup offers it too.
 */
export function useCascadeAddress(lookup: Lookup, { state, district }: Partial<AddressSelection>) {
  // The compiler passes over hooks that call no other; the lists must stay the same between draws.
  'use memo';
  return {
    states: statesIn(lookup, NOT_STATES),
    districts: districtsIn(lookup, state),
    pos: officesIn(lookup, state, district),
    selectState: (chosen: string, like?: Partial<AddressSelection>): AddressSelection => {
      const liked = like?.state === chosen ? like.district : null;
      const inState = preferred(districtsIn(lookup, chosen), liked);
      return { state: chosen, district: inState, po: officeOf(lookup, chosen, inState, like) };
    },
    selectDistrict: (ofState: string, chosen: string, like?: Partial<AddressSelection>) => ({
      po: officeOf(lookup, ofState, chosen, like),
    }),
  };
}

interface PincodeWatch {
  /** Leave it out until the record is there: the first PIN seen counts as stored, not as typed. */
  pin?: string | null;
  /** The rules of the block's country. */
  attribute?: AddressAttribute | null;
  /**
   * Looks the PIN up. With `isInitial` the form keeps its stored names. The signal is aborted as
   * soon as the answer would no longer belong to the field.
   */
  handlePinChange: (pin: string, isInitial: boolean, signal: AbortSignal) => unknown;
  /** Empties the fields that follow from the PIN. */
  clearPinData?: () => void;
  onChangePin?: (pin: string) => void;
  /** The block copies another address. */
  skipApi?: boolean;
}

/** Looks a PIN up as soon as it is complete, without waiting, and clears what hangs on it. */
export function useDebouncedPincode(watch: PincodeWatch) {
  const { pin, attribute, skipApi = false } = watch;
  const country = attribute?.country;
  const started = useRef(false);

  const follow = useEffectEvent((current: string, signal: AbortSignal) => {
    const isInitial = !started.current;
    started.current = true;
    if (!current && !isInitial) watch.clearPinData?.();
    if (current && current.length === Number(attribute?.pinLength)) {
      watch.handlePinChange(current, isInitial, signal);
    }
    watch.onChangePin?.(current);
  });

  useEffect(() => {
    if (skipApi || !country || pin === null || pin === undefined) return;
    const lookup = new AbortController();
    follow(pin, lookup.signal);
    return () => lookup.abort();
  }, [pin, country, skipApi]);
}
