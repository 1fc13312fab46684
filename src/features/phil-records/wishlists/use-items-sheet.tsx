import { StyleSheet } from 'react-native';

import { showSuccess } from '@/api/show-success';
import { useThemeColors } from '@/common/theme';
import type { Area } from '@/shared-views/areas/records';
import { PrimaryButton } from '@/ui/buttons';
import { useModalState } from '@/ui/layers/use-modal-state';
import { useQuestion } from '@/ui/layers/use-question';
import { PrimaryText } from '@/ui/text';

import { inSimpleToast } from '../queries';
import { DataRender } from '../record-card';
import { isOffered, type PhilRecord, type PhilWishlist } from '../records';
import { WishlistBottomSheet } from '../records-sheet';
import { useMoreOptions } from '../use-more-options';
import { itemsIn, removeFromWishlist, useWishlistItems } from './queries';

type Options = {
  area: Area;
  rights: readonly string[];
  /** A record has left the wishlist. `freed`: not closed, but back among the assigned ones. */
  onRemoved: (freed: boolean) => void;
  onTransfer: (wishlist: PhilWishlist) => void;
};

/** The records of one of the user's wishlists: call `show`, and draw `layers`. */
export function useItemsSheet({ area, rights, onRemoved, onTransfer }: Options) {
  const { applied, subject: wishlist, open, show, close } = useModalState<PhilWishlist>();
  const list = useWishlistItems(
    applied && { query: { id: applied.query.id, area }, turn: applied.turn },
  );

  function takeOut({ id }: PhilRecord, freed: boolean) {
    list.remove(id);
    onRemoved(freed);
  }

  /** The response may have been lost: the record may have left the wishlist, and be free again. */
  function renew() {
    list.renew();
    onRemoved(true);
  }

  const removal = useQuestion({
    wording: (_removed: { wishlist: PhilWishlist; record: PhilRecord }) => ({
      title: 'Are you sure you want to delete this Item?',
      confirmTitle: 'Yes, delete',
    }),
    write: (removed) => removeFromWishlist({ ...removed, area }),
    onDone: (message, { record }) => {
      showSuccess(message, 'Deleted successfully', inSimpleToast);
      takeOut(record, true);
    },
    onFailure: renew,
    meta: inSimpleToast,
  });
  const more = useMoreOptions({
    rights,
    onClosed: (record) => takeOut(record, false),
    onFailure: renew,
  });

  const locked = Boolean(wishlist && isOffered(wishlist));
  const layers = wishlist && (
    <>
      <WishlistBottomSheet
        open={open}
        onClose={close}
        title={`WL. Name : ${wishlist.title}`}
        note={locked && <Receiver name={wishlist.transferredToName} />}
        list={list}
        renderItem={({ item }) => (
          <DataRender
            record={item}
            list="wishlist"
            actions={[
              {
                title: 'Delete',
                critical: true,
                disabled: locked,
                onPress: () => removal.ask({ wishlist, record: item }),
              },
              {
                title: 'More',
                disabled: locked,
                onPress: () =>
                  more.open({ record: item, area, source: itemsIn({ id: wishlist.id, area }) }),
              },
            ]}
          />
        )}
        footer={
          !locked && (
            <PrimaryButton title="Transfer entire wishlist" onPress={() => onTransfer(wishlist)} />
          )
        }
      />
      {removal.question}
      {more.layers}
    </>
  );
  return {
    show,
    /** Closes a wishlist after a write, unless the user has opened another one meanwhile. */
    close: ({ id }: PhilWishlist) => {
      if (wishlist?.id === id) close();
    },
    layers,
  };
}

/** Who is asked to take the wishlist over. */
function Receiver({ name }: { name?: string | null }) {
  const { modalButton } = useThemeColors();
  return (
    <PrimaryText style={[styles.receiver, { color: modalButton, borderColor: modalButton }]}>
      {`Transfer To : ${name ?? ''}`}
    </PrimaryText>
  );
}

const styles = StyleSheet.create({
  receiver: {
    alignSelf: 'flex-start',
    borderWidth: 1,
    borderRadius: 8,
    paddingHorizontal: 8,
    paddingVertical: 4,
  },
});
