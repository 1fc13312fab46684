import { PermissionsMapper } from '@/common/permission-names';
import { useMarkDeceased } from '@/shared-views/reach/use-mark-deceased';
import { useReach } from '@/shared-views/reach/use-reach';
import { stagnantWishlists } from '@/shared-views/wishlists/stagnant';
import { useWishlistSheet } from '@/shared-views/wishlists/use-wishlist-sheet';
import { PagedList } from '@/ui/paged-list';

import { DefaulterToReach } from './defaulter-cards';
import { isReached, type DefaulterList } from './queries';
import { idOfRow, type DefaulterRow } from './records';
import { useContact } from './use-contact';

export type TabProps = {
  list: DefaulterList;
  /** What the user may do in the area of these members. */
  rights: string[];
  onFamily: (familyCode: string | number) => void;
};

const memberOf = (row: DefaulterRow) => ({
  serial: row.mem_key ?? '',
  code: row.phl_member_code,
  name: row.fn,
  reachedBy: row.touchUserName || row.touch_user_name,
});

/** The defaulters whom the user has yet to reach. */
export function DefaultersTab({ list, rights, onFamily }: TabProps) {
  const { markListed, removeMember } = list;
  const contact = useContact(rights);
  const reaching = useReach({
    memberOf,
    notice: list.info,
    explanation: 'Please enable location permission in settings for the app',
    isReached,
    onReached: (serial) => removeMember({ mem_key: serial }),
    renew: list.renew,
  });
  const deceased = useMarkDeceased({ memberOf, onMarked: removeMember, renew: list.renew });
  const wishlists = useWishlistSheet<DefaulterRow>({
    sourceOf: ({ mem_key, pms, pmd, pmp }) =>
      stagnantWishlists({ state: pms, district: pmd, pin: pmp }, mem_key ?? '', {
        lowerCase: true,
        added: 'Successfully added',
        created: 'Success',
      }),
    idOf: idOfRow,
    nameOf: ({ fn }) => fn,
    onAdded: markListed,
    onFailure: list.renew,
  });
  const mayReach = rights.includes(PermissionsMapper.CAN_MARK_REACH);
  const on = {
    contact: contact.reveal,
    reach: mayReach ? reaching.reach : undefined,
    markDeceased: deceased.mark,
    addToWishlist: wishlists.open,
  };

  return (
    <>
      <PagedList
        list={list}
        rowHeight={420}
        keepsPlace="renewed"
        keyOf={idOfRow}
        renderItem={({ item }) => <DefaulterToReach member={item} onFamily={onFamily} on={on} />}
      />
      {contact.dialog}
      {reaching.layers}
      {deceased.question}
      {wishlists.sheet}
    </>
  );
}
