import type { ReactNode } from 'react';

import { ButtonOpacity, PrimaryButton } from '../buttons';
import { Dialog } from './dialog';

type Props = {
  open: boolean;
  onClose: () => void;
  title: string;
  confirmTitle: string;
  onConfirm: () => void;
  /** While the confirmed action runs. */
  busy?: boolean;
  /** What the answer needs, such as a name to type. */
  children?: ReactNode;
};

/** Asks before an action of a list, such as a transfer, that can be taken back. */
export function TransferAndAddModal(props: Props) {
  const { open, onClose, title, confirmTitle, onConfirm, busy, children } = props;
  return (
    <Dialog open={open} onClose={onClose} title={title} backdropCloses={false}>
      {children}
      <PrimaryButton title={confirmTitle} busy={busy} onPress={onConfirm} />
      <ButtonOpacity label="No, cancel" onPress={onClose} />
    </Dialog>
  );
}
