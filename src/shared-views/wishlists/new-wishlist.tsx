import { useState, type ReactNode } from 'react';

import type { FailureMeta } from '@/api/failures';
import { ARRIVED, idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { deepEqual } from '@/common/form';
import { useLatestCallback } from '@/common/use-latest-callback';
import { dispatchAction, WISHLIST_CREATED } from '@/session/event-bus';
import { useAppEvent } from '@/session/use-app-event';
import { TextInput } from '@/ui/forms/text-input';
import { TransferAndAddModal } from '@/ui/layers/alert-modal';

import {
  isTaken,
  isWishlistName,
  type CreateWishlistOptions,
  type Refusal,
  type Wishlist,
} from './wishlist';

type Props = CreateWishlistOptions & {
  open: boolean;
  onClose: () => void;
  /** The wishlists whose names are taken. */
  others: readonly Wishlist[];
  /** Gets the name as it was typed. */
  onCreated: (typed: string) => void;
  /**
   * Refetches `others`, which may be stale: the service has refused a name, a response was lost, or
   * a dialog has created a wishlist.
   */
  renew?: () => void;
  /** Keeps the typed name after closing. */
  keepsName?: boolean;
  meta?: FailureMeta;
  /** Further fields, such as a PIN code. */
  children?: ReactNode;
};

type Key = CreateWishlistOptions['listKey'];

export function NewWishlistDialog(props: Props) {
  const { open, onClose, others, onCreated, renew, keepsName, meta, children } = props;
  const { listKey, load, create, refuse, accepts = isWishlistName, closesOnFailure } = props;
  const [name, setName] = useState('');
  const [wasOpen, setWasOpen] = useState(open);
  if (open !== wasOpen) {
    setWasOpen(open);
    if (open && !keepsName) setName('');
  }

  /** Does nothing if the dialog has another name or list by now, as after a slow response. */
  const leave = useLatestCallback((typed: string, among: Key, { empties, closes }: Refusal) => {
    if (typed.trim() !== name.trim() || !deepEqual(among, listKey)) return;
    if (empties) setName('');
    if (closes) onClose();
  });

  function decline(typed: string, among: Key, refusal: Refusal) {
    leave(typed, among, refusal);
    if (refusal.text) throw new Error(refusal.text);
    return null;
  }

  const createOnce = idempotentWrite({
    keyOf: ({ typed }) => `wishlist ${typed.trim().toLowerCase()}`,
    send: ({ typed }: { typed: string; others: readonly Wishlist[] }) => create(typed),
    look: async ({ typed }, [{ others: before }], signal) => {
      const isNew = ({ id }: Wishlist) => !before.some((other) => other.id === id);
      const arrived = (await load(signal)).filter(isNew);
      return isTaken(typed, arrived, { anyCase: true }) ? ARRIVED : NOT_ARRIVED;
    },
  });

  function tellSuccess(text: string, title: string, among: Key) {
    showSuccess(text, 'Wishlist created', meta);
    dispatchAction({ type: WISHLIST_CREATED, payload: { title, listKey: among } });
  }
  useAppEvent(WISHLIST_CREATED, (made) => {
    // If the same name was typed here meanwhile, it would be created twice.
    leave(made.title, made.listKey, { empties: true, closes: open });
    renew?.();
  });

  const { run, busy } = useAction(
    async (typed: string, among: Key) => {
      const refusal = await refuse?.(typed, others);
      if (refusal) return decline(typed, among, refusal);
      return createOnce({ typed, others }).catch((failure: unknown) => {
        leave(typed, among, { closes: closesOnFailure });
        renew?.();
        throw failure;
      });
    },
    {
      onSuccessAfterUnmount: (text, typed, among) => {
        if (text !== null) tellSuccess(text, typed, among);
      },
      onSuccess: (text, typed, among) => {
        if (text === null) return;
        tellSuccess(text, typed, among);
        onCreated(typed);
      },
      meta,
    },
  );

  return (
    <TransferAndAddModal
      open={open}
      onClose={onClose}
      title="Create a wishlist"
      confirmTitle="Create"
      onConfirm={() => run(name, listKey)}
      busy={busy}
    >
      <TextInput
        placeholder="Enter a wishlist name"
        autoFocus
        autoCorrect={false}
        value={name}
        accepts={accepts}
        onChangeText={setName}
        icon={
          name
            ? {
                name: 'close-circle',
                type: 'Ionicons',
                label: 'Clear wishlist name',
                onPress: () => setName(''),
              }
            : undefined
        }
      />
      {children}
    </TransferAndAddModal>
  );
}
