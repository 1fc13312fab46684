import { useQuery } from '@tanstack/react-query';
import { useEffectEvent, useLayoutEffect } from 'react';

import { getData } from '@/api/client';
import { failureText } from '@/api/failures';
import { URLS } from '@/api/urls';
import type { AddressAttribute } from '@/session/records';

import { fillEmptyLevels, statesIn, type AddressSelection, type PincodeLookup } from './cascade';
import { INDIA, isWholePin } from './countries';

/** The response of the endpoint without post offices. */
type PincodeDetails = { states?: string[]; districts?: string[] };

const treeOf = ({ states = [], districts = [] }: PincodeDetails): PincodeLookup =>
  Object.fromEntries(
    states
      .slice(0, 1)
      .map((state) => [state, Object.fromEntries(districts.map((district) => [district, {}]))]),
  );

/**
 * The endpoints for postal codes. Before sign-in only `short` works, which sends no post offices.
 */
const lookUps = {
  full: (country: string, pin: string, signal: AbortSignal) =>
    country === INDIA.country
      ? getData<PincodeLookup | undefined>(URLS.getPincodeModifiedDetails, {
          path: { pincode: pin },
          signal,
        })
      : getData<PincodeLookup | undefined>(URLS.fetchForeignPostalDetails, {
          query: { country, postCode: pin },
          signal,
        }),
  short: async (_: string, pin: string, signal: AbortSignal) =>
    treeOf(
      (await getData<PincodeDetails | undefined>(URLS.getPincodeExtraDetails, {
        path: { pincode: pin },
        signal,
      })) ?? {},
    ),
};

type Watched = Partial<AddressSelection> & { pin?: string | null };

type Options = {
  country?: AddressAttribute;
  /** No look-up, as when the address is a copy of another one. */
  idle?: boolean;
  by?: keyof typeof lookUps;
  /** The message for a code that no place has. */
  unknown?: string;
};

/**
 * Looks up a postal code once it is complete. It only fills empty fields that have a single option,
 * so a stored address keeps its own places. When the user edits the code, `usePinChange` decides
 * what becomes of the old places.
 */
export function usePinPlaces(
  address: Watched,
  onFill: (names: { [Level in keyof AddressSelection]?: string }) => void,
  { country = INDIA, idle = false, by = 'full', unknown }: Options = {},
) {
  const { pin } = address;
  const asks = !idle && isWholePin(pin, country);
  const query = useQuery({
    queryKey: ['places', by, country.country, pin],
    queryFn: async ({ signal }) => {
      const found = await lookUps[by](country.country, pin!, signal);
      return found && statesIn(found).length ? found : null;
    },
    enabled: asks,
    meta: { simple: by === 'short' },
  });
  const places = asks ? query.data : undefined;

  const fill = useEffectEvent((found: PincodeLookup) => {
    const changes = Object.entries(fillEmptyLevels(found, address)).filter(
      ([level, name]) =>
        level in address && name && name !== address[level as keyof AddressSelection],
    );
    if (changes.length) onFill(Object.fromEntries(changes));
  });
  // A layout effect, to avoid a race: submit is enabled again at once, and the form must have these
  // names by then.
  useLayoutEffect(() => {
    if (places) fill(places);
  }, [places]);

  const looking = asks && query.isFetching;
  const failure = query.isError ? failureText(query.error) : null;
  const nowhere = unknown ?? `No place has this ${country.pinAttributeName ?? 'code'}`;
  return {
    places,
    /** The look-up is in flight, and the address has no state yet. */
    looking: looking && !address.state,
    problem: asks && !looking ? (failure ?? (places === null ? nowhere : null)) : null,
    /** Retries a failed look-up. */
    again: query.isError ? () => void query.refetch() : undefined,
  };
}
