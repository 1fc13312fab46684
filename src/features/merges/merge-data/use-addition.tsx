import { useState } from 'react';

import { useAction } from '@/api/use-action';
import { matchPhonetically } from '@/common/match-phonetically';
import { toastRef, type ToastMessage } from '@/common/toast';
import { AreYouSureModal } from '@/shared-views/family/mismatch-modal';
import { useBlockSubmit } from '@/ui/forms/use-block-submit';
import { useModalState } from '@/ui/layers/use-modal-state';

type Options<Item> = {
  /** The member for whom the request is made. */
  name?: string;
  nameOf: (item: Item) => string;
  /** How many sounds the names must share to be taken for the same. */
  sounds: number;
  /** The message for an item that can't be added. */
  refusalOf: (item: Item) => ToastMessage | undefined;
  /** Closes the search at once, while the service's check is in flight. */
  closesAtOnce?: boolean;
  /** The service's check. Rejects for an item that can't be added. */
  check: (item: Item) => Promise<unknown>;
  keyOf: (item: Item) => string | number;
  /** May run after the worker has gone on to another step. */
  onAdmitted: (item: Item) => void;
};

/**
 * Adds a found item to a request, after the local rules, a question if its name differs, and the
 * service's check. Use `turn` as the key of the search's sheet: each opening then starts with fresh
 * state.
 */
export function useAddition<Item>(options: Options<Item>) {
  const { name, nameOf, sounds, refusalOf, closesAtOnce, check, keyOf, onAdmitted } = options;
  const [search, setSearch] = useState({ turn: 0, open: false });
  const doubt = useModalState<Item>();
  /** A race: another search may be open by now. */
  const closeSearch = (turn: number) =>
    setSearch((current) => (current.turn === turn ? { turn, open: false } : current));

  const { run, busy, isBusy } = useAction((item: Item, _turn: number) => check(item), {
    keyOf,
    onSuccess: (_answer, item, turn) => {
      onAdmitted(item);
      closeSearch(turn);
    },
    onSuccessAfterUnmount: (_answer, item) => onAdmitted(item),
  });
  useBlockSubmit(busy);

  function add(item: Item) {
    const refusal = refusalOf(item);
    if (refusal) return toastRef.current?.show(refusal);
    if (!matchPhonetically(name, nameOf(item), sounds)) return doubt.show(item);
    run(item, search.turn);
    if (closesAtOnce) closeSearch(search.turn);
  }

  const question = (
    <AreYouSureModal
      open={doubt.open}
      onClose={doubt.close}
      onContinue={() => {
        doubt.close();
        if (doubt.subject) run(doubt.subject, search.turn);
      }}
      title="Names not matching !!"
      text="The selected dikshyarthi seems different from the kx updated member."
      names={[name ?? '', doubt.subject ? nameOf(doubt.subject) : '']}
    />
  );

  return {
    search: { ...search, onClose: () => closeSearch(search.turn) },
    openSearch: () => setSearch({ turn: search.turn + 1, open: true }),
    add,
    busy,
    /** Whether the check of this item is in flight. */
    isBusy: (item: Item) => isBusy(keyOf(item)),
    question,
  };
}
