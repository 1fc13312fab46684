import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useApplied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import type { Routes } from '@/common/navigation';
import { allCapsToTitleCase } from '@/common/text';
import { ContributorField } from '@/shared-views/wishlists/contributor-field';
import {
  fetchWishlistItems,
  useContributors,
  useDeleteItem,
  type StagnantWishlistItem,
  type WishlistContributor,
} from '@/shared-views/wishlists/items';
import { GlobalWishlistRenderData } from '@/shared-views/wishlists/wishlist-item-card';
import { SearchField } from '@/ui/forms/search-field';
import { SidePanel } from '@/ui/layers/side-panel';
import { PagedList } from '@/ui/paged-list';

/** Shorter serial numbers would match too many members, so no request is sent for them. */
const SHORTEST = 8;

type Of = Routes['StagWishlistDetail']['parameters'];

type Props = {
  wishlist: { wishlistId: string | number; wishlistName?: string | null };
  /** Whose figure led here. */
  of: Of;
  /** The counts of the wishlists have changed. */
  onDeleted: () => void;
};

/** The members of a wishlist, at first those whom the worker of the figure has put into it. */
export const StagnantWishlistModal = ({
  open,
  onClose,
  ...props
}: Props & { open: boolean; onClose: () => void }) => (
  <SidePanel
    open={open}
    onClose={onClose}
    title={allCapsToTitleCase(props.wishlist.wishlistName)}
    scrolls={false}
  >
    <Members {...props} />
  </SidePanel>
);

/** One at a time: a serial number is looked for whoever has added the member. */
type Asked = { serial?: string; contributor?: WishlistContributor };

function Members({ wishlist, of, onDeleted }: Props) {
  const { uiState, uiDistrict, pincode, userId, userName } = of;
  const place = {
    id: wishlist.wishlistId,
    area: {
      state: uiState ?? undefined,
      district: uiDistrict ?? undefined,
      pin: pincode ? String(pincode) : undefined,
    },
  };
  const { applied, apply } = useApplied<Asked>(
    userId ? { contributor: { userId, name: userName ?? String(userId) } } : {},
  );
  const [typed, setTyped] = useState('');
  const contributors = useContributors(place);
  const list = usePagedList({
    name: 'wishlistItems',
    applied,
    load: ({ serial = '', contributor }, pageNo, signal) =>
      fetchWishlistItems(
        place,
        { memKeyFilter: serial, userId: contributor?.userId ?? '', pageNo },
        signal,
      ),
    idOf: ({ SL_NO }) => SL_NO,
  });
  const { remove, renew } = list;
  function takeOut({ SL_NO }: StagnantWishlistItem) {
    remove(SL_NO);
    onDeleted();
  }
  const deletion = useDeleteItem(place, takeOut, renew);
  const actions = { remove: deletion.ask };

  function search(serial: string) {
    setTyped(serial);
    if (serial.length >= SHORTEST) apply({ serial });
    else if (!serial && applied?.query.serial) apply({});
  }

  function narrow(contributor?: WishlistContributor) {
    setTyped('');
    apply({ contributor });
  }

  return (
    <>
      <PagedList
        list={list}
        refreshable={false}
        rowHeight={220}
        keyOf={({ SL_NO }) => String(SL_NO)}
        renderItem={({ item }) => (
          <GlobalWishlistRenderData
            item={item}
            actions={actions}
            copied="Operation was successful!"
          />
        )}
        header={
          <View style={styles.fields}>
            <SearchField
              placeholder="Search by serial no."
              keyboardType="number-pad"
              value={typed}
              onChangeText={search}
              onClear={() => narrow()}
            />
            <ContributorField
              label="Added by"
              list={contributors}
              contributor={applied?.query.contributor}
              onChange={narrow}
            />
          </View>
        }
      />
      {deletion.question}
    </>
  );
}

const styles = StyleSheet.create({ fields: { gap: 16, marginBottom: 16 } });
