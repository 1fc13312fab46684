import { useState } from 'react';

import { useLookup } from '@/api/use-lookup';
import { TransferAndAddModal } from '@/ui/layers/alert-modal';
import { useModalState } from '@/ui/layers/use-modal-state';

import { fetchWishlistStatus } from './queries';
import type { StagnantRow } from './records';

/** Tells in which wishlist a member is: draw `popup` in the screen. */
export function useWishlistStatus() {
  const [asked, setAsked] = useState<StagnantRow>();
  const { subject: text = '', open, show, close } = useModalState<string>();
  const { run, busy } = useLookup(fetchWishlistStatus, ({ wishlistName, addedBy }) => {
    const name = wishlistName || '--';
    show(`The datum already added in '${name}' wishlist, added by ${addedBy || '--'}`);
  });
  return {
    show: (member: StagnantRow) => {
      setAsked(member);
      run(member);
    },
    loadingSerial: busy ? asked?.SL_NO : undefined,
    popup: (
      <TransferAndAddModal
        open={open}
        onClose={close}
        title={text}
        confirmTitle="Ok"
        onConfirm={close}
      />
    ),
  };
}
