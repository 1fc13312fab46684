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
   * The places stay while another PIN code is typed, and come back when one that has none is changed;
   * with "always" also where it is taken away. With false they go with its first digit.
   */
  keepsPlaces?: boolean | 'always';
};

/** What becomes of an address when its postal code is changed: the places of another one are stale. */
export function usePinChange(
  address: Partial<Address>,
  found: ReturnType<typeof usePinPlaces>,
  onReturn: (places: Places) => void,
  { country = INDIA, keepsPlaces = true }: PinOptions = {},
) {
  const last = useRef<{
    typed: string;
    /** As they were before. */
    places: Places;
    /** The last whole code that had places. */
    known?: { pin: string; places: Places };
    /** Those of a code that was typed again, until its look-up has told whether they are right. */
    returning?: Places;
  }>(undefined);

  const bringBack = useEffectEvent(() => {
    const { typed, returning } = last.current ?? {};
    if (!returning || typed !== address.pin) return;
    const before = address.state ? placesOf(address) : returning;
    // A look-up that failed, or knows no place of this code, can't put anything right.
    const names = found.places ? keepKnown(found.places, before) : before;
    onReturn(Object.fromEntries(Object.entries(names).filter(([part]) => part in before)));
    if (!found.again) last.current!.returning = undefined;
  });
  // Before the form can be sent again, as in `usePinPlaces`.
  useLayoutEffect(() => {
    if (found.places || found.problem) bringBack();
  }, [address.pin, found.places, found.problem]);

  return (typed: string): Partial<Address> => {
    const { pin, state } = address;
    // Another record may have come into the form since.
    const before = last.current?.typed === pin ? last.current : undefined;
    const wasWhole = isWholePin(pin, country);
    // No place has the code that is changed now, and it had reset the places of the one before.
    const isLost = wasWhole && !state && !found.places && before;
    const places = isLost ? before.places : placesOf(address);
    const known = wasWhole && state ? { pin: pin!, places } : before?.known;
    const returning = typed === known?.pin ? known.places : undefined;
    last.current = { typed, places, known, returning };

    if (!looksUpPins(country)) return { pin: typed };
    // Only with "always" do the places outlast a code that is taken away.
    const isUnfinished = !isWholePin(typed, country) && (typed || keepsPlaces === 'always');
    if (keepsPlaces && isUnfinished) return { pin: typed, ...(isLost && places) };
    return { pin: typed, ...withoutPlaces(address) };
  };
}
