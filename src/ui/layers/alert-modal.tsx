import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { ButtonOpacity, PrimaryButton } from '../buttons';
import { TextInput } from '../forms/text-input';
import { PrimaryText } from '../text';
import { Dialog } from './dialog';

type Props = {
  open: boolean;
  onClose: () => void;
  /** Runs after the exit animation. Open the next layer or screen here. */
  onClosed?: () => void;
  title: string;
  confirmTitle: string;
  onConfirm: () => void;
  /** While the confirmed action runs. */
  busy?: boolean;
};

type AlertProps = Props & {
  /** An optional note that is sent with the action; no field for it without `onChangeNotes`. */
  notes?: string;
  onChangeNotes?: (notes: string) => void;
};

/** Asks before an action that can't be undone. */
export function AlertModal(props: AlertProps) {
  const { open, onClose, onClosed, title, confirmTitle, onConfirm, busy } = props;
  const { notes, onChangeNotes } = props;
  return (
    <Dialog {...{ open, onClose, onClosed }} title="Alert message!" critical backdropCloses={false}>
      <Question>{title}</Question>
      <PrimaryText style={styles.warning}>
        This is a critical action, please be sure before proceeding!
      </PrimaryText>
      {onChangeNotes && (
        <TextInput placeholder="Add notes(Optional)" value={notes} onChangeText={onChangeNotes} />
      )}
      <PrimaryButton critical icon="check" title={confirmTitle} busy={busy} onPress={onConfirm} />
      <ButtonOpacity label="No, cancel" onPress={onClose} />
    </Dialog>
  );
}

type TransferProps = Props & {
  /** Input that the action needs, such as a field for a new name. */
  children?: ReactNode;
};

/** Asks without the red warning of `AlertModal`, as for a transfer, a new name or a decision. */
export function TransferAndAddModal(props: TransferProps) {
  const { open, onClose, onClosed, title, confirmTitle, onConfirm, busy, children } = props;
  return (
    <Dialog {...{ open, onClose, onClosed, title }} backdropCloses={false}>
      {children}
      <PrimaryButton title={confirmTitle} busy={busy} onPress={onConfirm} />
      <ButtonOpacity label="No, cancel" onPress={onClose} />
    </Dialog>
  );
}

export function Question({ children }: { children: ReactNode }) {
  const { titleText } = useThemeColors();
  return <PrimaryText style={[styles.question, { color: titleText }]}>{children}</PrimaryText>;
}

const styles = StyleSheet.create({
  question: { fontSize: 20, lineHeight: 30 },
  warning: { lineHeight: 22 },
});
