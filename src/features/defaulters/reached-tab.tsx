import { useState } from 'react';

import { showDone } from '@/api/show-done';
import { useAction } from '@/api/use-action';
import { navigate } from '@/common/navigation';
import { PermissionsMapper } from '@/common/permission-names';
import { useWishlistSheet } from '@/shared-views/wishlists/use-wishlist-sheet';
import { PrimaryButton } from '@/ui/buttons';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { PagedList } from '@/ui/paged-list';

import { ReachedDefaulter } from './defaulter-cards';
import type { TabProps } from './defaulters-tab';
import { ownWishlists, turnFavourite } from './queries';
import { idOfRow, isFavourite, isSameMember, type DefaulterRow } from './records';
import { useContact } from './use-contact';

/** The defaulters whom the user has reached, to be kept in view until they give again. */
export function ReachedTab({ list, rights, onFamily }: TabProps) {
  const { changeMember, markListed } = list;

  function markFavourite(text: string, row: DefaulterRow) {
    showDone(text, 'Updated');
    changeMember(row, { is_liked: isFavourite(row) ? 0 : 1 });
  }
  const favour = useAction(turnFavourite, {
    keyOf: idOfRow,
    onSuccess: markFavourite,
    // The user may have looked at another tab, and be back.
    onLeft: markFavourite,
  });

  const wishlists = useWishlistSheet<DefaulterRow>({
    sourceOf: ownWishlists,
    onAdded: markListed,
  });
  const more = useMoreOptions(rights);
  const on = { favour: favour.run, addToWishlist: wishlists.open, more: more.open };

  function busyWith(member: DefaulterRow) {
    if (favour.isBusy(idOfRow(member))) return 'favour';
    const { loadingRow } = wishlists;
    return loadingRow && isSameMember(member, loadingRow) ? 'wishlist' : undefined;
  }

  return (
    <>
      <PagedList
        list={list}
        rowHeight={420}
        keyOf={idOfRow}
        renderItem={({ item }) => (
          <ReachedDefaulter member={item} onFamily={onFamily} on={on} busy={busyWith(item)} />
        )}
      />
      {wishlists.sheet}
      {more.layers}
    </>
  );
}

/** The member's number, and what workers have learnt about him. */
function useMoreOptions(rights: string[]) {
  const [member, setMember] = useState<DefaulterRow>();
  const [step, setStep] = useState<'none' | 'options' | 'information'>('none');
  const contact = useContact(rights);
  const { reveal } = contact;
  const isAllowed =
    rights.includes(PermissionsMapper.CAN_MARK_DEFAULTER_INACTIVE) ||
    rights.includes(PermissionsMapper.CAN_DEFAULTER_UPDATE_INFO);

  function open(chosen: DefaulterRow) {
    setMember(chosen);
    setStep('options');
  }

  const layers = member && (
    <>
      <Sheet
        open={step === 'options'}
        onClose={() => setStep('none')}
        onClosed={() => {
          if (step === 'information') navigate('defaulterUpdate', { member });
        }}
        title="More options"
        height="35%"
      >
        <SheetScroll>
          {reveal && <PrimaryButton title="View contact" onPress={() => reveal(member)} />}
          <PrimaryButton outlined title="Update Info" onPress={() => setStep('information')} />
        </SheetScroll>
      </Sheet>
      {contact.dialog}
    </>
  );
  return { open: isAllowed ? open : undefined, layers };
}
