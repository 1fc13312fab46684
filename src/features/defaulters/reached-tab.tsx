import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { navigate } from '@/common/navigation';
import { PermissionsMapper } from '@/common/permission-names';
import { MoreActions } from '@/shared-views/cards/more-actions';
import { useWishlistSheet } from '@/shared-views/wishlists/use-wishlist-sheet';
import { useModalState } from '@/ui/layers/use-modal-state';
import { PagedList } from '@/ui/paged-list';

import { ReachedDefaulter } from './defaulter-cards';
import type { TabProps } from './defaulters-tab';
import { ownWishlists, toggleFavourite } from './queries';
import { idOfRow, isFavourite, type DefaulterRow } from './records';
import { useContact } from './use-contact';

/** The defaulters whom the user has reached. They are listed here until they give again. */
export function ReachedTab({ list, rights, onFamily }: TabProps) {
  const { changeMember, markOwnList } = list;

  function markFavourite(text: string, row: DefaulterRow) {
    showSuccess(text, 'Updated');
    changeMember(row, { is_liked: isFavourite(row) ? 0 : 1 });
  }
  const favour = useAction(toggleFavourite, {
    keyOf: idOfRow,
    onSuccess: markFavourite,
    // Also after an unmount: the list outlives this tab, and may be on screen again.
    onSuccessAfterUnmount: markFavourite,
    onFailure: list.renew,
  });

  const wishlists = useWishlistSheet<DefaulterRow>({
    sourceOf: ownWishlists,
    idOf: idOfRow,
    nameOf: ({ fn }) => fn,
    onAdded: markOwnList,
  });
  const more = useMoreOptions(rights);
  const on = { favour: favour.run, addToWishlist: wishlists.open, more: more.open };

  return (
    <>
      <PagedList
        list={list}
        rowHeight={420}
        keepsPlace="renewed"
        keyOf={idOfRow}
        renderItem={({ item }) => (
          <ReachedDefaulter
            member={item}
            onFamily={onFamily}
            on={on}
            favouring={favour.isBusy(idOfRow(item))}
          />
        )}
      />
      {wishlists.sheet}
      {more.layers}
    </>
  );
}

/** The sheet that leads to a member's number, and to what workers have learnt about him. */
function useMoreOptions(rights: string[]) {
  const { subject: member, open, show, close } = useModalState<DefaulterRow>();
  const { reveal, dialog } = useContact(rights);
  const isAllowed =
    rights.includes(PermissionsMapper.CAN_MARK_DEFAULTER_INACTIVE) ||
    rights.includes(PermissionsMapper.CAN_DEFAULTER_UPDATE_INFO);

  const layers = member && (
    <>
      <MoreActions
        open={open}
        onClose={close}
        actions={[
          {
            title: 'View contact',
            filled: true,
            stays: true,
            when: reveal !== undefined,
            onPress: () => reveal?.(member),
          },
          { title: 'Update Info', onPress: () => navigate('defaulterUpdate', { member }) },
        ]}
      />
      {dialog}
    </>
  );
  return { open: isAllowed ? show : undefined, layers };
}
