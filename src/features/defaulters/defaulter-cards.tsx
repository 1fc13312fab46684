import { memo } from 'react';

import { formatDate } from '@/common/dates';
import { useIsMe } from '@/session/use-is-me';
import { RecordCard, type CardAction } from '@/shared-views/cards/record-card';
import { wishlistAction } from '@/shared-views/wishlists/wishlist-action';
import { AppImages } from '@/ui/icons/images';

import { isFavourite, type DefaulterRow } from './records';

type Press = (member: DefaulterRow) => void;

type Props = {
  member: DefaulterRow;
  onFamily: (familyCode: string | number) => void;
};

/** The card of a defaulter, or of a member who has started to give again. */
export const RenderDefaulter = memo(function RenderDefaulter(
  props: Props & { actions?: CardAction[] },
) {
  const { member, onFamily, actions } = props;
  const { fc } = member;
  return (
    <RecordCard
      empty="-"
      rows={[
        { label: 'SL.NO', value: member.mem_key, copy: true },
        { label: 'Dikshyarthi name', value: member.fn, title: true },
        { label: 'Guardian name', value: member.gn },
        { label: 'Ritwik name', value: member.rn },
        { label: 'Updated by', value: member.field_worker_name },
        { label: 'Familycode', value: fc, onPress: fc ? () => onFamily(fc) : undefined },
        { label: 'Last Istabhriti date', value: formatDate(member.lid) },
        { label: 'Permanent PIN', value: member.psp },
        { label: 'Permanent address', value: member.apm1 },
        { label: 'Landmark', value: member.apm2 },
        {
          label: 'Wishlist name',
          value: member.stag_wishlist_name,
          when: Boolean(member.stag_wishlist_Id),
        },
      ]}
      actions={actions}
    />
  );
});

function wishlistButton(member: DefaulterRow, onPress: Press) {
  const isListed = Boolean(member.stag_wishlist_Id);
  const onlyOnce = { disabled: isListed, onPress: () => onPress(member) };
  return wishlistAction(isListed, { ...onlyOnce, iconOnly: true });
}

/** What the buttons do. A button without an action is left out: the user lacks the right to it. */
type ReachActions = {
  contact?: Press;
  reach?: Press;
  markDeceased: Press;
  addToWishlist: Press;
};

type ReachProps = Props & { on: ReachActions };

/** A defaulter whom the user has yet to reach. */
export const DefaulterToReach = memo(function DefaulterToReach(props: ReachProps) {
  const { member, onFamily, on } = props;
  const isMe = useIsMe();
  const isMine = isMe(member.field_worker_id);
  const isReached = String(member.ddt_created_by_id ?? '')
    .split(',')
    .some(isMe);
  return (
    <RenderDefaulter
      member={member}
      onFamily={onFamily}
      actions={[
        {
          title: 'Contact',
          // There is no room for an icon once "Deceased" is shown, too.
          icon: isMine ? undefined : { name: 'eye-outline', type: 'Ionicons' },
          when: on.contact !== undefined,
          onPress: () => on.contact?.(member),
        },
        {
          title: isReached ? 'Reached' : 'Reach',
          icon: isReached ? { name: 'check', type: 'MaterialIcons' } : undefined,
          filled: true,
          disabled: isReached,
          when: on.reach !== undefined,
          onPress: () => on.reach?.(member),
        },
        {
          title: 'Deceased',
          filled: true,
          when: isMine,
          onPress: () => on.markDeceased(member),
        },
        wishlistButton(member, on.addToWishlist),
      ]}
    />
  );
});

type KeepActions = { favour: Press; addToWishlist: Press; more?: Press };

type KeepProps = Props & { on: KeepActions; favouring: boolean };

export const ReachedDefaulter = memo(function ReachedDefaulter(props: KeepProps) {
  const { member, onFamily, on, favouring } = props;
  const isLiked = isFavourite(member);
  return (
    <RenderDefaulter
      member={member}
      onFamily={onFamily}
      actions={[
        {
          title: isLiked ? 'Remove from favourites' : 'Add to favourites',
          iconOnly: true,
          icon: AppImages.AddHeart,
          filled: isLiked,
          badge: isLiked ? 'check' : undefined,
          busy: favouring,
          onPress: () => on.favour(member),
        },
        wishlistButton(member, on.addToWishlist),
        {
          title: 'More options',
          iconOnly: true,
          icon: { name: 'more-vert', type: 'MaterialIcons' },
          when: on.more !== undefined,
          onPress: () => on.more?.(member),
        },
      ]}
    />
  );
});
