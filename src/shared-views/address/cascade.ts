/** The places of a postal code: its states, their districts, and the post offices of each. */
export type PincodeLookup = Record<string, Record<string, { po?: string[] }>>;

/** The names that follow from a postal code. */
export type AddressSelection = { state: string | null; district: string | null; po: string | null };

type Lookup = PincodeLookup | null | undefined;
type Name = string | null | undefined;
type Chosen = { [Level in keyof AddressSelection]?: Name };

// A lookup may also hold texts, such as a "message": those have no names in them.
const namesIn = (record: unknown) =>
  record && typeof record === 'object' ? Object.keys(record) : [];

const NOT_STATES = ['states', 'status', 'message'];

/** The states in a response. Empty for an unknown code. */
export const statesIn = (lookup: Lookup) =>
  namesIn(lookup).filter((name) => !NOT_STATES.includes(name.toLowerCase()));

const districtsIn = (lookup: Lookup, state: Name) => (state ? namesIn(lookup?.[state]) : []);

const officesIn = (lookup: Lookup, state: Name, district: Name) =>
  (state && district && lookup?.[state]?.[district]?.po) || [];

const only = (names: string[]) => (names.length === 1 ? names[0] : null);

/** Keeps the chosen names, and fills each empty level that has only one option. */
export function fillEmptyLevels(lookup: Lookup, kept: Chosen): AddressSelection {
  const state = kept.state || only(statesIn(lookup));
  const district = kept.district || only(districtsIn(lookup, state));
  return { state, district, po: kept.po || only(officesIn(lookup, state, district)) };
}

const preferred = (names: string[], liked: Name) =>
  liked && names.includes(liked) ? liked : only(names);

function officeOf(lookup: Lookup, state: Name, district: Name, like?: Chosen) {
  const alike = like?.state === state && like?.district === district;
  return preferred(officesIn(lookup, state, district), alike ? like?.po : null);
}

function placesIn(lookup: Lookup, state: Name, like?: Chosen) {
  const liked = like?.state === state ? like?.district : null;
  const district = preferred(districtsIn(lookup, state), liked);
  return { district, po: officeOf(lookup, state, district, like) };
}

/** Keeps the names that the lookup also has. Fills each other level that has only one option. */
export function keepKnown(lookup: Lookup, names: Chosen) {
  const state = preferred(statesIn(lookup), names.state);
  return { state, ...placesIn(lookup, state, names) };
}

/**
 * The options at each level of an address, and what choosing one also fills in below it: the only
 * option there, or the name in the address `like`, if the lookup offers it.
 */
export function useCascadeAddress(lookup: Lookup, { state, district }: Chosen) {
  // The React Compiler skips hooks that call no other hook. Without this the lists would be new at
  // each render, and re-render the memoized fields.
  'use memo';
  return {
    states: statesIn(lookup),
    districts: districtsIn(lookup, state),
    pos: officesIn(lookup, state, district),
    selectState: (chosen: string, like?: Chosen): AddressSelection => ({
      state: chosen,
      ...placesIn(lookup, chosen, like),
    }),
    selectDistrict: (ofState: string, chosen: string, like?: Chosen) => ({
      po: officeOf(lookup, ofState, chosen, like),
    }),
  };
}
