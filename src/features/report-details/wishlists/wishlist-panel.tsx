import { useState, type ReactElement } from 'react';

import { useApplied, type Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import type { Routes } from '@/common/navigation';
import { allCapsToTitleCase } from '@/common/text';
import { contributorChoice } from '@/shared-views/wishlists/contributor-field';
import {
  fetchWishlistItems,
  useContributors,
  useDeleteItem,
  type StagnantWishlistItem,
  type WishlistContributor,
} from '@/shared-views/wishlists/items';
import { GlobalWishlistRenderData } from '@/shared-views/wishlists/wishlist-item-card';
import { ChoiceSheet } from '@/ui/forms/choice';
import { SearchField } from '@/ui/forms/search-field';
import { AppImages } from '@/ui/icons/images';
import { SidePanel } from '@/ui/layers/side-panel';
import { PagedList } from '@/ui/paged-list';

/** Shorter serial numbers would match too many members, so no request is sent for them. */
const SHORTEST = 8;

/** The first choice in the list of contributors. */
const ALL: WishlistContributor = { userId: '', name: 'All' };

/** One of the two at most: a serial number is searched for among all contributors' members. */
type Asked = { serial?: string; contributor?: WishlistContributor };

type Props = {
  open: boolean;
  onClose: () => void;
  wishlist: { wishlistId: string | number; wishlistName?: string | null };
  /** The figure that led here: its area, and its worker if it has one. */
  of: Routes['StagWishlistDetail']['parameters'];
  /** The counts of the wishlists have changed. */
  onDeleted: () => void;
};

/** The members of a wishlist, at first those whom the worker of the figure has put into it. */
export function StagnantWishlistModal({ open, onClose, wishlist, of, onDeleted }: Props) {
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
  const [choosing, setChoosing] = useState(false);
  const contributor = applied?.query.contributor;
  const choice = contributorChoice(useContributors(place), contributor ?? ALL);

  function search(serial: string) {
    setTyped(serial);
    if (serial.length >= SHORTEST) apply({ serial });
    else if (!serial && applied?.query.serial) apply({});
  }

  function narrow(chosen?: WishlistContributor) {
    setTyped('');
    apply({ contributor: chosen });
  }

  return (
    <>
      <SidePanel
        open={open}
        onClose={onClose}
        title={allCapsToTitleCase(wishlist.wishlistName)}
        subtitle={contributor?.name}
        icons={[
          {
            label: 'Search contributor user',
            path: AppImages.MasterSearch,
            onPress: () => {
              choice.onOpen();
              setChoosing(true);
            },
          },
        ]}
        scrolls={false}
      >
        <Members
          place={place}
          applied={applied}
          onDeleted={onDeleted}
          header={
            <SearchField
              placeholder="Search by serial no."
              keyboardType="number-pad"
              value={typed}
              onChangeText={search}
              onClear={() => narrow()}
            />
          }
        />
      </SidePanel>
      <ChoiceSheet
        {...choice}
        open={open && choosing}
        onClose={() => setChoosing(false)}
        rows={choice.rows?.length ? [ALL, ...choice.rows] : choice.rows}
        search={{ ...choice.search, only: (row) => (row === ALL ? '' : row.name) }}
        onChoose={(row) => narrow(row === ALL ? undefined : row)}
      />
    </>
  );
}

type MembersProps = Pick<Props, 'onDeleted'> & {
  place: Parameters<typeof fetchWishlistItems>[0];
  applied: Applied<Asked> | null;
  header: ReactElement;
};

function Members({ place, applied, onDeleted, header }: MembersProps) {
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
        header={header}
      />
      {deletion.question}
    </>
  );
}
