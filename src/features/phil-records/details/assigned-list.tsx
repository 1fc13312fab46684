import { memo } from 'react';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { useLatestCallback } from '@/common/use-latest-callback';
import { useSession } from '@/session/context';
import type { Area } from '@/shared-views/areas/records';
import { useFamilySheet } from '@/shared-views/family/use-family-sheet';
import { useWishlistSheet } from '@/shared-views/wishlists/use-wishlist-sheet';
import { isTaken, type WishlistSource } from '@/shared-views/wishlists/wishlist';
import { AppImages } from '@/ui/icons/images';
import { PagedList } from '@/ui/paged-list';

import { assignedIn, inSimpleToast, type useAssigned } from '../queries';
import { DataRender } from '../record-card';
import { assignedPage, isOffered, type PhilRecord } from '../records';
import { useMoreOptions } from '../use-more-options';
import {
  addFavourite,
  addToWishlist,
  createWishlist,
  fetchPhilWishlists,
  wishlistsKey,
} from '../wishlists/queries';

const wishlistsFor = (record: PhilRecord, area: Area): WishlistSource => ({
  listKey: wishlistsKey(area),
  load: async (signal) => {
    const wishlists = await fetchPhilWishlists(area, signal);
    // Lock an offered wishlist: whoever takes it over would get the record, too.
    return wishlists.map((wishlist) => ({ ...wishlist, locked: isOffered(wishlist) }));
  },
  add: (wishlist) => addToWishlist({ record, area, wishlist }),
  create: (typed) => createWishlist(typed, area),
  refuse: (typed, others) =>
    isTaken(typed, others)
      ? { text: 'This name already in Wishlist, create an another', empties: true, closes: true }
      : undefined,
  closesOnFailure: true,
});

type Props = { list: ReturnType<typeof useAssigned>; area: Area };

/** The records assigned to the user. He adds them to favourites or wishlists, or closes them. */
export function AssignedDetails({ list, area }: Props) {
  const { remove, renew } = list;
  const { getGlobalPermissionFromPage } = useSession();
  const rights = getGlobalPermissionFromPage(...assignedPage(area));
  const family = useFamilySheet();
  const takeOut = (message: string, { record }: { record: PhilRecord }) => {
    showSuccess(message, 'Successfully added to favourites', inSimpleToast);
    remove(record.id);
  };
  const favour = useAction(addFavourite, {
    keyOf: ({ record }) => record.id,
    onSuccess: takeOut,
    onSuccessAfterUnmount: takeOut,
    onFailure: renew,
    meta: inSimpleToast,
  });
  const wishlists = useWishlistSheet<PhilRecord>({
    sourceOf: (record) => wishlistsFor(record, area),
    idOf: ({ id }) => id,
    nameOf: ({ mNm }) => mNm,
    onAdded: ({ id }) => {
      // Remove it at once: until the new rows come, it could be put into another wishlist.
      remove(id);
      renew();
    },
    onFailure: renew,
    success: ({ title }) => ({
      title: `Datum added to wishlist ‘${title}’ successfully!`,
      subtitle:
        'Your can access all wish-lists from the ‘wishlist’ menu on the Print & Monitor page',
    }),
    emptyText: 'No search results found',
    meta: inSimpleToast,
  });
  const more = useMoreOptions({ rights, onClosed: ({ id }) => remove(id), onFailure: renew });

  const actions = {
    family: family.show,
    favour: useLatestCallback((record: PhilRecord) => favour.run({ record, area })),
    addToWishlist: useLatestCallback(wishlists.open),
    more: useLatestCallback((record: PhilRecord) =>
      more.open({ record, area, source: assignedIn(area) }),
    ),
  };

  return (
    <>
      <PagedList
        list={list}
        rowHeight={380}
        keyOf={({ id }) => String(id)}
        renderItem={({ item }) => (
          <AssignedRenderData
            record={item}
            actions={actions}
            hasMore={rights.length > 0}
            favouring={favour.isBusy(item.id)}
          />
        )}
      />
      {family.sheet}
      {wishlists.sheet}
      {more.layers}
    </>
  );
}

type CardProps = {
  record: PhilRecord;
  /** Memoized functions, so that only a changed card re-renders. */
  actions: {
    family: (familyCode: string) => void;
    favour: (record: PhilRecord) => void;
    addToWishlist: (record: PhilRecord) => void;
    more: (record: PhilRecord) => void;
  };
  hasMore: boolean;
  favouring: boolean;
};

const AssignedRenderData = memo(function AssignedRenderData(props: CardProps) {
  const { record, actions, hasMore, favouring } = props;
  return (
    <DataRender
      record={record}
      list="details"
      onFamily={actions.family}
      actions={[
        {
          title: 'Favourites',
          icon: AppImages.heartAdd,
          busy: favouring,
          onPress: () => actions.favour(record),
        },
        {
          title: 'Wishlist',
          icon: AppImages.stickyAdd,
          onPress: () => actions.addToWishlist(record),
        },
        {
          title: 'More options',
          icon: { name: 'more-horizontal', type: 'Feather' },
          iconOnly: true,
          when: hasMore,
          onPress: () => actions.more(record),
        },
      ]}
    />
  );
});
