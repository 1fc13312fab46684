import { useEffectEvent, useLayoutEffect, useRef } from 'react';

import type { AddressAttribute } from '@/session/records';

import { keepKnown } from './cascade';
import { INDIA, isWholePin, looksUpPins } from './countries';
import { placesOf, withoutPlaces, type Address } from './records';
import type { usePinPlaces } from './use-pin-places';

type Places = Partial<Address>;

export type PinOptions = {
  country?: AddressAttribute;
  /**
   * True: the places stay while another PIN code is typed, and come back when the user edits a code
   * that has none. "always": they also stay when the code is deleted. False: any edit clears them.
   */
  keepsPlaces?: boolean | 'always';
};

/** Returns how an edited postal code changes its address: the former code's places are stale. */
export function usePinChange(
  address: Partial<Address>,
  found: ReturnType<typeof usePinPlaces>,
  onReturn: (places: Places) => void,
  { country = INDIA, keepsPlaces = true }: PinOptions = {},
) {
  const last = useRef<{
    typed: string;
    /** The places before the last edit. */
    places: Places;
    /** The last whole code that had places. */
    known?: { pin: string; places: Places };
    /** The places of a code that was typed again, until its look-up has checked them. */
    returning?: Places;
  }>(undefined);

  const bringBack = useEffectEvent(() => {
    const { typed, returning } = last.current ?? {};
    if (!returning || typed !== address.pin) return;
    const before = address.state ? placesOf(address) : returning;
    // A look-up that failed, or found no places, can't correct the names.
    const names = found.places ? keepKnown(found.places, before) : before;
    onReturn(Object.fromEntries(Object.entries(names).filter(([part]) => part in before)));
    if (!found.again) last.current!.returning = undefined;
  });
  // A layout effect, so that it runs before the form can be sent, as in `usePinPlaces`.
  useLayoutEffect(() => {
    if (found.places || found.problem) bringBack();
  }, [address.pin, found.places, found.problem]);

  return (typed: string): Partial<Address> => {
    const { pin, state } = address;
    // The form may have loaded another record since.
    const before = last.current?.typed === pin ? last.current : undefined;
    const wasWhole = isWholePin(pin, country);
    // The code that is edited now has no places, and had cleared those of the code before it.
    const isLost = wasWhole && !state && !found.places && before;
    const places = isLost ? before.places : placesOf(address);
    const known = wasWhole && state ? { pin: pin!, places } : before?.known;
    const returning = typed === known?.pin ? known.places : undefined;
    last.current = { typed, places, known, returning };

    if (!looksUpPins(country)) return { pin: typed };
    // Only with "always" do the places stay when the code is deleted.
    const isUnfinished = !isWholePin(typed, country) && (typed || keepsPlaces === 'always');
    if (keepsPlaces && isUnfinished) return { pin: typed, ...(isLost && places) };
    return { pin: typed, ...withoutPlaces(address) };
  };
}
