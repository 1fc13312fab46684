import { useState } from 'react';

import { useAction } from '@/api/use-action';
import { matchPhonetically } from '@/common/match-phonetically';
import { toastRef, type ToastMessage } from '@/common/toast';
import { AreYouSureModal } from '@/shared-views/family/mismatch-modal';
import { useHoldForm } from '@/ui/forms/use-hold-form';
import { useOpened } from '@/ui/layers/use-opened';

type Options<Item> = {
  /** The member for whom the request is made. */
  name?: string;
  nameOf: (item: Item) => string;
  /** How many sounds the names must share to be taken for the same. */
  sounds: number;
  /** What is said of something that can't be added. */
  refusalOf: (item: Item) => ToastMessage | undefined;
  /** The search makes room for the next one before the service has answered. */
  closesAtOnce?: boolean;
  /** Fails where the service lets it into no request. */
  check: (item: Item) => Promise<unknown>;
  keyOf: (item: Item) => string | number;
  /** May come when the worker is at another step already. */
  onAdmitted: (item: Item) => void;
};

/**
 * Adds to a request what the worker has found: once nothing speaks against it, the name is beyond
 * doubt, and the service agrees. Each opening of the search begins afresh: its sheet has `turn` as key.
 */
export function useAddition<Item>(options: Options<Item>) {
  const { name, nameOf, sounds, refusalOf, closesAtOnce, check, keyOf, onAdmitted } = options;
  const [search, setSearch] = useState({ turn: 0, open: false });
  const doubt = useOpened<Item>();
  /** By now another search may be open. */
  const closeSearch = (turn: number) =>
    setSearch((current) => (current.turn === turn ? { turn, open: false } : current));

  const { run, busy, isBusy } = useAction((item: Item, _turn: number) => check(item), {
    keyOf,
    onSuccess: (_answer, item, turn) => {
      onAdmitted(item);
      closeSearch(turn);
    },
    onLeft: (_answer, item) => onAdmitted(item),
  });
  useHoldForm(busy);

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
    /** Whether the service is asked about this one. */
    isBusy: (item: Item) => isBusy(keyOf(item)),
    question,
  };
}
