import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { PrimaryButton } from '@/ui/buttons';
import { TextInput } from '@/ui/forms/text-input';
import { Dialog } from '@/ui/layers/dialog';
import { PrimaryText } from '@/ui/text';

const LONGEST_REMARK = 250;

type Props = {
  open: boolean;
  onClose: () => void;
  onClosed?: () => void;
  name?: string | null;
  /** Who reached the member before. */
  reachedBy?: string | null;
  /** What a worker has to know about reaching, as the service words it. */
  notice?: string | null;
  remark: string;
  onChangeRemark: (remark: string) => void;
  busy: boolean;
  onConfirm: () => void;
};

/** Asks whether a member was really reached, and takes a remark. */
export function ReachModal(props: Props) {
  const { open, onClose, onClosed, name, reachedBy, notice } = props;
  const { remark, onChangeRemark, busy, onConfirm } = props;
  const { titleText, secondaryText, secondaryView } = useThemeColors();
  const card = [styles.card, { backgroundColor: secondaryView }];
  return (
    <Dialog
      open={open}
      onClose={onClose}
      onClosed={onClosed}
      label={`Reach ${name ?? ''}`.trim()}
      staysAtEnd
      header={
        // The keyboard leaves little room, and the name must be in view when it is confirmed.
        <PrimaryText role="heading" style={[styles.question, { color: titleText }]}>
          Are you sure you have reached{'\n'}
          <PrimaryText style={[styles.name, { color: titleText }]}>{name}?</PrimaryText>
        </PrimaryText>
      }
      footer={
        <View style={styles.buttons}>
          <PrimaryButton outlined title="Cancel" disabled={busy} onPress={onClose} />
          <PrimaryButton
            icon="check"
            title="Confirm Reach"
            busy={busy}
            disabled={busy}
            onPress={onConfirm}
          />
        </View>
      }
    >
      {reachedBy ? (
        <View style={card}>
          <PrimaryText>Already Reached By</PrimaryText>
          <PrimaryText style={styles.strong}>{reachedBy}</PrimaryText>
        </View>
      ) : null}
      {notice ? (
        <View style={card}>
          <PrimaryText style={styles.notice}>{notice}</PrimaryText>
        </View>
      ) : null}
      <TextInput
        label="Remarks"
        placeholder="Write remarks (optional)..."
        autoFocus
        multiline
        maxLength={LONGEST_REMARK}
        // The remark is already being sent.
        readOnly={busy}
        value={remark}
        onChangeText={onChangeRemark}
      />
      <PrimaryText style={[styles.count, { color: secondaryText }]}>
        {remark.length}/{LONGEST_REMARK}
      </PrimaryText>
    </Dialog>
  );
}

const styles = StyleSheet.create({
  question: { fontSize: 18, lineHeight: 28, textAlign: 'center' },
  name: { fontSize: 20, fontFamily: 'Manrope-SemiBold' },
  card: { borderRadius: 8, padding: 12, gap: 4 },
  strong: { fontFamily: 'Manrope-SemiBold' },
  notice: { lineHeight: 22 },
  count: { marginTop: -4, fontSize: 14, textAlign: 'right' },
  buttons: { gap: 12 },
});
