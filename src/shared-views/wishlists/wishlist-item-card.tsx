import { memo } from 'react';

import { formatDate } from '@/common/dates';
import { PermissionsMapper } from '@/common/permission-names';
import { useIsMe } from '@/session/use-is-me';
import { AppImages } from '@/ui/icons/images';
import { Use_Icons } from '@/ui/icons/menu-icons';

import { RecordCard, type CardAction } from '../cards/record-card';
import {
  ACTIVE,
  DA_RESET,
  FW_IN_PROGRESS,
  FW_PENDING,
  NOT_UPDATED,
} from '../members/record-status';
import { idsOfReachers, memberName, type StagnantWishlistItem } from './items';

type Act = (item: StagnantWishlistItem) => void;

/** What the buttons do. */
type ItemActions = {
  remove?: Act;
  showRecord?: Act;
  /** Actions for workers. With them, the card also shows a defaulter's details. */
  work?: {
    /** Left out for users who may not see numbers. */
    contact?: Act;
    visit: Act;
    markDeceased: Act;
    reach: Act;
  };
  /** Shows the buttons for which the card has no room. */
  showMore?: (rest: CardAction[]) => void;
};

/** The statuses of records that wait for a worker's visit. */
const TO_BE_VISITED = [FW_IN_PROGRESS, DA_RESET, FW_PENDING];
const ROOM = 4;

const CHECK = { name: 'check', type: 'MaterialIcons' } as const;

type Props = {
  item: StagnantWishlistItem;
  actions: ItemActions;
  /** The user's rights in the wishlist's area. */
  rights?: string[];
  /** The request for the full record is in flight. */
  loading?: boolean;
  /** The message after a serial number is copied, if not the usual one. */
  copied?: string;
};

/** A member of a wishlist. One who is to be visited has other buttons than a defaulter. */
export const GlobalWishlistRenderData = memo(function GlobalWishlistRenderData(props: Props) {
  const { item, actions, loading, copied = true } = props;
  const buttons = useButtons(props);
  const rest = buttons.slice(ROOM);
  const isLapsed = Boolean(actions.work) && isDefaulter(item);
  const address = [item.updatedAddress, item.landmark, item.pin];
  return (
    <RecordCard
      empty="--"
      rows={[
        { label: 'SL. No', value: item.SL_NO, copy: copied },
        { label: 'Name', value: memberName(item), title: true },
        { label: 'Guardian name', value: item.guardian_name },
        { label: 'Ritwik name', value: item.ritwiki_name },
        { label: 'Family code', value: item.familyCode, when: isLapsed },
        {
          label: 'Last Istabhriti date',
          value: formatDate(item.lastIstavrityDate),
          when: isLapsed,
        },
        { label: 'Address', value: item.permanent_address },
        {
          label: 'Updated address',
          value: address.some(Boolean) ? address.join(',') : null,
          when: isLapsed,
        },
      ]}
      actions={[
        ...buttons.slice(0, ROOM),
        {
          title: '•••',
          badge: rest.length,
          busy: loading,
          when: rest.length > 0,
          onPress: () => actions.showMore?.(rest),
        },
      ]}
    />
  );
});

function isToBeVisited(item: StagnantWishlistItem) {
  // Not `Number`: it would turn a null into 0, which is a status.
  const status = parseInt(String(item.record_status), 10);
  // A member whose record nobody has updated is to be visited, but a defaulter is to be reached.
  return status === NOT_UPDATED ? Number(item.isDefaulter) !== 1 : TO_BE_VISITED.includes(status);
}

const isDefaulter = (item: StagnantWishlistItem) =>
  Number(item.isDefaulter) === 1 && !isToBeVisited(item);

/** The buttons that the member, the user and his rights allow, the most important first. */
function useButtons({ item, actions, rights = [], loading }: Props): CardAction[] {
  const isMe = useIsMe();
  const { work, remove, showRecord } = actions;
  const { visit_count: visits = 0 } = item;
  const isVisitedByMe = Number(item.isVisitedByMe);
  const { CAN_MARK_REACH, CAN_DELETE_OTHER_WL_ITEM } = PermissionsMapper;
  const isReached = idsOfReachers(item).some(isMe);
  const isVisitable = work !== undefined && isToBeVisited(item);
  const isReachable = work !== undefined && isDefaulter(item);
  const isActive = Number(item.mem_status) === ACTIVE;
  const buttons: CardAction[] = [
    {
      title: 'View Contact',
      iconOnly: true,
      icon: { name: 'eye-outline', type: 'Ionicons' },
      onPress: () => work?.contact?.(item),
      when: isReachable && work.contact !== undefined,
    },
    {
      title: isVisitedByMe ? 'Visited' : 'Visit',
      icon: Use_Icons.MapPined,
      filled: Boolean(isVisitedByMe),
      disabled: isVisitedByMe === 1,
      onPress: () => work?.visit(item),
      when: isVisitable,
    },
    {
      title: 'Deceased',
      icon: isReached ? CHECK : undefined,
      filled: true,
      onPress: () => work?.markDeceased(item),
      when: isReachable && isActive && isMe(item.fw_updated_by),
    },
    {
      title: isReached ? 'Reached' : 'Reach',
      icon: isReached ? CHECK : undefined,
      filled: true,
      disabled: isReached,
      onPress: () => work?.reach(item),
      when: isReachable && isActive && rights.includes(CAN_MARK_REACH),
    },
    {
      title: 'Visit History',
      iconOnly: true,
      icon: AppImages.HistoryPath,
      badge: visits,
      onPress: () => work?.visit(item),
      when: isVisitable && visits > 0,
    },
    {
      title: 'Delete',
      iconOnly: true,
      icon: AppImages.DeleteBin,
      critical: true,
      onPress: () => remove?.(item),
      when:
        remove !== undefined &&
        (isMe(item.wishlistItemAddedBy) || rights.includes(CAN_DELETE_OTHER_WL_ITEM)),
    },
    {
      title: 'More',
      busy: loading,
      onPress: () => showRecord?.(item),
      when: showRecord !== undefined,
    },
  ];
  return buttons.filter(({ when }) => when);
}
