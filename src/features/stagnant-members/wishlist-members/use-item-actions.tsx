import { navigate } from '@/common/navigation';
import { PermissionsMapper } from '@/common/permission-names';
import { configValue } from '@/session/config-values';
import { useSession } from '@/session/context';
import { STAGNANT_ACTION } from '@/session/event-bus';
import { useAppEvent } from '@/session/use-app-event';
import { useIsMe } from '@/session/use-is-me';
import { MoreActions } from '@/shared-views/cards/more-actions';
import type { CardAction } from '@/shared-views/cards/record-card';
import { responsibilityNotice } from '@/shared-views/members/contact-notices';
import { INACTIVE } from '@/shared-views/members/record-status';
import { useContactReveal } from '@/shared-views/members/use-contact-reveal';
import { useMemberDetails } from '@/shared-views/members/use-member-details';
import { useLocationGate } from '@/shared-views/reach/use-location-gate';
import { useMarkDeceased } from '@/shared-views/reach/use-mark-deceased';
import { useReach } from '@/shared-views/reach/use-reach';
import {
  idsOfReachers,
  memberName,
  useDeleteItem,
  type StagnantWishlistItem,
} from '@/shared-views/wishlists/items';
import { useModalState } from '@/ui/layers/use-modal-state';

import { withVisit, type MembersOf } from '../records';
import { fetchContact, isReached, type useWishlistMembers } from './queries';
import type { ItemFilter } from './records';

type Options = {
  of: MembersOf;
  /** The filter in force. */
  query: ItemFilter;
  rights: string[];
  list: ReturnType<typeof useWishlistMembers>;
};

/** All that can be done with a wishlist's members: draw `layers` in the screen. */
export function useItemActions({ of, query, rights, list }: Options) {
  const { userInfo, refreshDate } = useSession();
  const isMe = useIsMe();
  const { patch, remove, change } = list;
  const place = { id: of.wishlist.id, area: of.area };
  const notice = configValue(refreshDate, PermissionsMapper.KX_WORKER_TOUCH_INFO);

  const contact = useContactReveal({
    allowed: rights.includes(PermissionsMapper.CAN_ACCESS_DEFAULTER_CONTACT),
    numberOf: fetchContact,
    notice: responsibilityNotice,
  });
  const gate = useLocationGate();
  const deceased = useMarkDeceased<StagnantWishlistItem>({
    memberOf: (item) => ({ serial: item.SL_NO, name: memberName(item) }),
    // A deceased member no longer counts as a defaulter.
    onMarked: ({ SL_NO }) =>
      query.kind === 'defaulter' ? remove(SL_NO) : patch(SL_NO, { mem_status: INACTIVE }),
    renew: list.renew,
  });
  const reaching = useReach<StagnantWishlistItem>({
    memberOf: (item) => ({
      serial: item.SL_NO,
      code: item.memberCode,
      name: memberName(item),
      reachedBy: item.touchUserName || item.touch_user_name,
    }),
    notice: notice === null ? null : String(notice),
    isReached: (item, signal) => isReached(of, item, isMe, signal),
    onReached: (serial) => {
      const member = list.rows.find(({ SL_NO }) => SL_NO === serial) ?? {};
      const ids = new Set([...idsOfReachers(member), String(userInfo?.id ?? '')]);
      patch(serial, { touchUserId: [...ids].join(',') });
    },
    renew: list.renew,
  });
  const deletion = useDeleteItem(place, ({ SL_NO }) => remove(SL_NO), list.renew);
  const details = useMemberDetails({ showUpdatedBy: true });
  const more = useModalState<CardAction[]>();

  useAppEvent(STAGNANT_ACTION.ADD_VISIT, (serial) => change((rows) => withVisit(rows, serial)));

  async function visit(member: StagnantWishlistItem) {
    if (await gate.pass()) navigate('visitscreen', { member, permissions: rights });
  }

  const showRecord = ({ SL_NO, state_name }: StagnantWishlistItem) =>
    details.show({ serial: String(SL_NO), state: state_name ?? undefined });

  return {
    actions: {
      work: {
        contact: contact.reveal,
        visit,
        markDeceased: deceased.mark,
        reach: reaching.reach,
      },
      remove: deletion.ask,
      showRecord,
      showMore: more.show,
    },
    loadingSerial: details.loadingSerial,
    layers: (
      <>
        {contact.dialog}
        {gate.alert}
        {deceased.question}
        {reaching.layers}
        {deletion.question}
        {details.sheet}
        <MoreActions
          open={more.open}
          onClose={more.close}
          title="More Actions"
          actions={more.subject ?? []}
        />
      </>
    ),
  };
}
