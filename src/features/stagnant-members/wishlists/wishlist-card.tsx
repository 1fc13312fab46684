import { memo } from 'react';

import { formatDate } from '@/common/dates';
import { formatNumber } from '@/common/numbers';
import { PermissionsMapper } from '@/common/permission-names';
import { RecordCard } from '@/shared-views/cards/record-card';
import { AppImages } from '@/ui/icons/images';

import type { StagnantWishlist } from '../records';

type WishlistActions = Record<
  'view' | 'togglePinned' | 'rename' | 'download' | 'remove',
  (wishlist: StagnantWishlist) => void
>;

type Props = {
  wishlist: StagnantWishlist;
  actions: WishlistActions;
  /** The signed-in user has made it. */
  isMine: boolean;
  /** The user's rights in the district. */
  rights: string[];
  pinning: boolean;
  downloading: boolean;
};

/** One wishlist with what the user may do to it. */
export const WishlistItem = memo(function WishlistItem(props: Props) {
  const { wishlist, actions, isMine, rights, pinning, downloading } = props;
  const { title, isPinned, pincode, item_count, wishlistCreatedByName, createdDate } = wishlist;
  const { CAN_RENAME_OTHER_WL, CAN_PRINT_DATUM, CAN_DELETE_OTHER_WL } = PermissionsMapper;
  const mayRename = isMine || rights.includes(CAN_RENAME_OTHER_WL);
  return (
    <RecordCard
      bar={{
        title,
        lead: isPinned ? AppImages.PinIcon : undefined,
        icon: mayRename ? AppImages.EditProfile : AppImages.ArrowUpRight,
        label: `Rename ${title}`,
        onPress: mayRename ? () => actions.rename(wishlist) : undefined,
      }}
      rows={[
        { label: 'Pincode', value: pincode, empty: '---' },
        { label: 'Total data', value: item_count ? formatNumber(item_count) : '', empty: '---' },
        { label: 'Created by', value: wishlistCreatedByName, empty: '--' },
        { label: 'Created on', value: formatDate(createdDate), empty: '--' },
      ]}
      actions={[
        { title: 'View', onPress: () => actions.view(wishlist) },
        {
          title: isPinned ? 'Unpin' : 'Pin',
          iconOnly: true,
          icon: isPinned ? AppImages.PinnedIcon : AppImages.PinIcon,
          busy: pinning,
          onPress: () => actions.togglePinned(wishlist),
        },
        {
          title: 'Download',
          iconOnly: true,
          icon: AppImages.DownloadIcon,
          busy: downloading,
          when: rights.includes(CAN_PRINT_DATUM),
          onPress: () => actions.download(wishlist),
        },
        {
          title: 'Delete',
          iconOnly: true,
          icon: AppImages.DeleteBin,
          critical: true,
          when: isMine || rights.includes(CAN_DELETE_OTHER_WL),
          onPress: () => actions.remove(wishlist),
        },
      ]}
    />
  );
});
