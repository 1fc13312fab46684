import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import type { Area } from '@/shared-views/areas/records';
import { useModalState } from '@/ui/layers/use-modal-state';

import { inSimpleToast } from '../queries';
import { DataRender } from '../record-card';
import { WishlistBottomSheet } from '../records-sheet';
import { removeFavourite, useFavourites } from './queries';

/** The user's favourites: call `show`, and draw `sheet`. */
export function useFavouritesSheet({ area, onFreed }: { area: Area; onFreed: () => void }) {
  const { applied, open, show, close } = useModalState<Area>();
  const list = useFavourites(applied);
  const { run, isBusy } = useAction(removeFavourite, {
    keyOf: ({ id }) => id,
    onSuccess: (message, { id }) => {
      showSuccess(message, 'Deleted successfully', inSimpleToast);
      list.remove(id);
      onFreed();
    },
    onSuccessAfterUnmount: (message) => showSuccess(message, 'Deleted successfully', inSimpleToast),
    // The response may have been lost: the favourite may be gone all the same.
    onFailure: () => {
      list.renew();
      onFreed();
    },
    meta: inSimpleToast,
  });
  const sheet = (
    <WishlistBottomSheet
      open={open}
      onClose={close}
      title="My favourties"
      list={list}
      renderItem={({ item }) => (
        <DataRender
          record={item}
          list="wishlist"
          actions={[
            {
              title: 'Delete',
              critical: true,
              busy: isBusy(item.id),
              onPress: () => run(item),
            },
          ]}
        />
      )}
    />
  );
  return { show: () => show(area), sheet };
}
