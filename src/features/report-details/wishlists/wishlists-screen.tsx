import { URLS } from '@/api/urls';
import { removeKeysFromObject } from '@/common/form';
import type { ScreenProps } from '@/common/navigation';
import { formatNumber } from '@/common/numbers';
import { useModalState } from '@/ui/layers/use-modal-state';

import { FigureDetails } from '../figure-details';
import { useAllRows } from '../queries';
import { capitalized } from '../titles';
import { StagnantWishlistModal } from './wishlist-panel';

type CountedWishlist = {
  wishlistId: string | number;
  wishlistName?: string | null;
  pin?: string | number | null;
  addedToWishlist?: number | null;
  wishlistFWPending?: number | null;
};

/** The wishlists into which one worker has put stagnant members of a PIN code. */
export function StagWishlistRepoView({ route }: ScreenProps<'StagWishlistDetail'>) {
  const { parameters } = route.params;
  const list = useAllRows<CountedWishlist>(
    URLS.stagwishlistRepo,
    removeKeysFromObject(parameters, ['userName']),
  );
  const { applied, open, show, close } = useModalState<CountedWishlist>();
  return (
    <FigureDetails
      title={capitalized(parameters.userName)}
      list={list}
      card={(row) => [
        { label: 'Wishlist name', value: row.wishlistName, title: true },
        { label: 'Pincode', value: row.pin },
        {
          label: 'Added to wishlist',
          value: formatNumber(row.addedToWishlist || null),
          figure: true,
          onPress: () => show(row),
        },
        {
          label: 'WL FW pending',
          value: formatNumber(row.wishlistFWPending || null),
          figure: true,
        },
      ]}
      nothing="No parameters found"
    >
      {applied && (
        <StagnantWishlistModal
          key={applied.turn}
          open={open}
          onClose={close}
          wishlist={applied.query}
          of={parameters}
          onDeleted={list.renew}
        />
      )}
    </FigureDetails>
  );
}
