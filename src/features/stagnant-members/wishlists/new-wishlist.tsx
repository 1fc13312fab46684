import { useRef, useState } from 'react';

import { fetchPins } from '@/shared-views/areas/places';
import type { Area } from '@/shared-views/areas/records';
import { NewWishlistDialog } from '@/shared-views/wishlists/new-wishlist';
import {
  fetchStagnantWishlists,
  refuseStagnantName,
  stagnantListKey,
} from '@/shared-views/wishlists/stagnant';

import type { StagnantWishlist } from '../records';
import { PinCodeField } from './pin-code-field';
import { createWishlist } from './queries';
import type { NewestWishlist } from './records';

type Props = {
  open: boolean;
  onClose: () => void;
  area: Area;
  /** The wishlists on screen. */
  others: StagnantWishlist[];
  onCreated: (wishlist: NewestWishlist) => void;
  renew: () => void;
};

/** Makes a wishlist for a PIN code of the district. */
export function NewWishlist({ open, onClose, area, others, onCreated, renew }: Props) {
  const [pin, setPin] = useState('');
  /** The PIN code of the wishlist being made: the user may already be typing the next one. */
  const sentPin = useRef('');

  function close() {
    setPin('');
    onClose();
  }

  async function refuse(name: string) {
    const unnamed = refuseStagnantName(name, []);
    if (unnamed) return unnamed;
    // Cached since the dialog opened. If that request failed, this retries it.
    const pins = await fetchPins(area);
    return pins.includes(pin)
      ? refuseStagnantName(name, others, { anyCase: true })
      : { text: 'Valid pincode is required' };
  }

  function create(name: string) {
    sentPin.current = pin;
    return createWishlist({ ...area, pin }, name.trim());
  }

  return (
    <NewWishlistDialog
      open={open}
      onClose={close}
      others={others}
      listKey={stagnantListKey({ ...area, pin })}
      load={(signal) => fetchStagnantWishlists({ ...area, pin }, signal)}
      create={create}
      refuse={refuse}
      onCreated={(name) => onCreated({ title: name.trim(), pin: sentPin.current })}
      renew={renew}
      closesOnFailure
    >
      <PinCodeField placeholder="Enter pincode" area={area} pin={pin} onChange={setPin} />
    </NewWishlistDialog>
  );
}
