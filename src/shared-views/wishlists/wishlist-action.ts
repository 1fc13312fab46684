import { AppImages } from '@/ui/icons/images';

import type { CardAction } from '../cards/record-card';

/** The button that puts a card's record into a wishlist, and shows whether it is in one. */
export const wishlistAction = (
  isListed: boolean,
  action: Pick<CardAction, 'onPress' | 'busy' | 'disabled' | 'iconOnly'>,
): CardAction => ({
  title: isListed ? 'In a wishlist' : 'Add to wishlist',
  caption: 'Wishlist',
  icon: AppImages.AddWL,
  filled: isListed,
  badge: isListed ? 'check' : undefined,
  ...action,
});
