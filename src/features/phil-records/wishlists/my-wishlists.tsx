import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { showSuccess } from '@/api/show-success';
import type { Applied } from '@/api/use-applied';
import { PermissionsMapper } from '@/common/permission-names';
import { useLatestCallback } from '@/common/use-latest-callback';
import { useSession } from '@/session/context';
import type { Area } from '@/shared-views/areas/records';
import { CardActions } from '@/shared-views/cards/card-actions';
import { Section } from '@/shared-views/cards/record-card';
import { NewWishlistDialog } from '@/shared-views/wishlists/new-wishlist';
import { useRenaming } from '@/shared-views/wishlists/use-renaming';
import { isTaken } from '@/shared-views/wishlists/wishlist';
import { AppImages } from '@/ui/icons/images';
import { SidePanel } from '@/ui/layers/side-panel';
import { useQuestion } from '@/ui/layers/use-question';
import { PagedList } from '@/ui/paged-list';
import { useLocalFilter } from '@/ui/use-local-filter';

import { inSimpleToast } from '../queries';
import { assignedPage, type PhilWishlist } from '../records';
import { useGiveToWorker } from '../use-give-to-worker';
import {
  createWishlist,
  deleteWishlist,
  fetchPhilWishlists,
  renameWishlist,
  transferWishlist,
  usePhilWishlists,
  wishlistsKey,
} from './queries';
import { useFavouritesSheet } from './use-favourites-sheet';
import { useItemsSheet } from './use-items-sheet';
import { useWishlistPrint } from './use-wishlist-print';
import { AssignWishlistList } from './wishlist-card';

type Props = {
  /**
   * The area of the wishlists. It stays after closing, so that late responses still update them.
   */
  applied: Applied<Area> | null;
  open: boolean;
  close: () => void;
  /** Records have left a wishlist or the favourites, and are back among the assigned ones. */
  onFreed: () => void;
};

/** The user's wishlists and favourites in an area. */
export function WishlistModal({ applied, open, close, onFreed }: Props) {
  const area = applied?.query ?? {};
  const { getGlobalPermissionFromPage } = useSession();
  const rights = getGlobalPermissionFromPage(...assignedPage(area));
  const canPrint = rights.includes(PermissionsMapper.CAN_PRINT_DATUM);
  const list = usePhilWishlists(applied);
  const { box, shown } = useLocalFilter(list.rows, ['title'], {
    placeholder: 'Search by wishlist name',
    minQueryLength: 1,
  });

  const [naming, setNaming] = useState(false);
  const favourites = useFavouritesSheet({ area, onFreed });
  const printing = useWishlistPrint(area, canPrint);
  const renaming = useRenaming<PhilWishlist>({
    placeholder: 'Edit the wishlist name',
    write: renameWishlist,
    done: 'Renamed successfully',
    onRenamed: ({ id }, title) => list.patch(id, { title }),
    onFailure: list.renew,
    meta: inSimpleToast,
  });
  const removal = useQuestion({
    wording: (_wishlist: PhilWishlist) => ({
      title: 'Are you sure you want to delete this wishlist?',
      confirmTitle: 'Yes, delete',
    }),
    write: (wishlist) => deleteWishlist({ wishlist, area }),
    onDone: (message, { id }) => {
      showSuccess(message, 'Deleted successfully', inSimpleToast);
      list.remove(id);
      onFreed();
    },
    // The response may have been lost: the wishlist may be gone all the same.
    onFailure: () => {
      list.renew();
      onFreed();
    },
    meta: inSimpleToast,
  });
  const transfer = useGiveToWorker({
    area,
    workers: 'fieldWorkers',
    give: transferWishlist,
    onGiven: (wishlist: PhilWishlist, message) => {
      showSuccess(message, 'Transferred successfully', inSimpleToast);
      items.close(wishlist);
      list.renew();
    },
    onFailure: list.renew,
  });
  const items = useItemsSheet({
    area,
    rights,
    onRemoved: (freed) => {
      list.renew();
      if (freed) onFreed();
    },
    onTransfer: transfer.choose,
  });

  const actions = {
    view: useLatestCallback(items.show),
    print: useLatestCallback(printing.print),
    rename: useLatestCallback(renaming.rename),
    remove: useLatestCallback(removal.ask),
    transfer: useLatestCallback(transfer.choose),
  };

  const add = {
    label: 'Create a wishlist',
    source: AppImages.add,
    onPress: () => setNaming(true),
  };
  return (
    <SidePanel
      open={open}
      onClose={close}
      title="My wishlist"
      icons={[add]}
      leadsBack
      scrolls={false}
    >
      <PagedList
        list={list}
        shown={shown}
        rowHeight={190}
        keyOf={({ id }) => String(id)}
        header={
          <View style={styles.header}>
            {box}
            <View style={styles.favourites}>
              <View style={styles.fill}>
                <Section
                  title="My favourites"
                  icon={canPrint ? undefined : AppImages.heart}
                  onPress={favourites.show}
                />
              </View>
              {canPrint && (
                // Without a fixed width, the button would fill the whole row on phones.
                <View style={styles.icon}>
                  <CardActions
                    actions={[
                      {
                        title: 'Print favourites',
                        icon: AppImages.PrintMonitor,
                        iconOnly: true,
                        onPress: () => printing.print(),
                      },
                    ]}
                  />
                </View>
              )}
            </View>
          </View>
        }
        renderItem={({ item }) => (
          <AssignWishlistList wishlist={item} actions={actions} canPrint={canPrint} />
        )}
      />
      <NewWishlistDialog
        open={naming}
        onClose={() => setNaming(false)}
        others={list.rows}
        accepts={() => true}
        refuse={(typed, others) =>
          isTaken(typed, others)
            ? { text: 'This name already in Wishlist, try an another', empties: true, closes: true }
            : undefined
        }
        listKey={wishlistsKey(area)}
        load={(signal) => fetchPhilWishlists(area, signal)}
        create={(typed) => createWishlist(typed, area)}
        onCreated={list.refresh}
        renew={list.renew}
        meta={inSimpleToast}
      />
      {favourites.sheet}
      {items.layers}
      {renaming.question}
      {removal.question}
      {transfer.layers}
      {printing.layers}
    </SidePanel>
  );
}

const styles = StyleSheet.create({
  header: { gap: 16 },
  favourites: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  fill: { flex: 1 },
  icon: { width: 48 },
});
