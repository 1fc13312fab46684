import { memo } from 'react';

import { formatDate } from '@/common/dates';
import { RecordCard } from '@/shared-views/cards/record-card';
import { AppImages } from '@/ui/icons/images';

import { isOffered, type PhilWishlist } from '../records';

type Action = (wishlist: PhilWishlist) => void;

type Props = {
  wishlist: PhilWishlist;
  /** Memoized functions, so that only a changed card re-renders. */
  actions: { view: Action; print: Action; rename: Action; remove: Action; transfer: Action };
  canPrint: boolean;
};

/** One of the user's wishlists. While it is offered to another worker it can only be looked at. */
export const AssignWishlistList = memo(function AssignWishlistList(props: Props) {
  const { wishlist, actions, canPrint } = props;
  const { title, item_count, createdDate } = wishlist;
  const isMine = !isOffered(wishlist);
  return (
    <RecordCard
      bar={
        isMine
          ? {
              title,
              label: `Rename ${title}`,
              icon: AppImages.pencil,
              onPress: () => actions.rename(wishlist),
            }
          : { title, icon: AppImages.ArrowUpRight }
      }
      rows={[
        { label: 'Data in wishlist', value: item_count },
        { label: 'Created on', value: formatDate(createdDate) },
      ]}
      actions={[
        { title: 'View', onPress: () => actions.view(wishlist) },
        { title: 'Print', when: canPrint, onPress: () => actions.print(wishlist) },
        { title: 'Pending', disabled: true, when: !isMine, onPress: () => {} },
        {
          title: 'Delete',
          icon: AppImages.deletebin,
          iconOnly: true,
          critical: true,
          when: isMine,
          onPress: () => actions.remove(wishlist),
        },
        {
          title: 'Transfer',
          icon: { name: 'swap-horiz', type: 'MaterialIcons' },
          iconOnly: true,
          when: isMine,
          onPress: () => actions.transfer(wishlist),
        },
      ]}
    />
  );
});
