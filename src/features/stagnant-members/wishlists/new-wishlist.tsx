import { useState } from 'react';

import { usePins } from '@/shared-views/areas/places';
import type { Area } from '@/shared-views/areas/records';
import { NewWishlistDialog } from '@/shared-views/wishlists/new-wishlist';
import { fetchStagnantWishlists, refuseStagnantName } from '@/shared-views/wishlists/stagnant';

import type { StagnantWishlist } from '../records';
import { PinCodeField } from './pin-code-field';
import { createWishlist } from './queries';

type Props = {
  open: boolean;
  onClose: () => void;
  area: Area;
  /** The wishlists on screen. */
  others: StagnantWishlist[];
  onCreated: (pin: string) => void;
};

/** Makes a wishlist for a PIN code of the district. */
export function NewWishlist({ open, onClose, area, others, onCreated }: Props) {
  const [pin, setPin] = useState('');
  const { data: pins = [] } = usePins(area);

  function close() {
    setPin('');
    onClose();
  }

  return (
    <NewWishlistDialog
      open={open}
      onClose={close}
      others={others}
      load={() => fetchStagnantWishlists({ ...area, pin })}
      create={(name) => createWishlist({ ...area, pin }, name.trim())}
      refuse={(name) =>
        refuseStagnantName(name, []) ??
        (pins.includes(pin)
          ? refuseStagnantName(name, others, { anyCase: true })
          : { text: 'Valid pincode is required' })
      }
      onCreated={() => onCreated(pin)}
      closesOnFailure
    >
      <PinCodeField placeholder="Enter pincode" area={area} pin={pin} onChange={setPin} />
    </NewWishlistDialog>
  );
}
