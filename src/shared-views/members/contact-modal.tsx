import { StyleSheet, View } from 'react-native';

import { dialCall } from '@/common/device';
import { useThemeColors } from '@/common/theme';
import { PrimaryButton } from '@/ui/buttons';
import { Question } from '@/ui/layers/alert-modal';
import { Dialog } from '@/ui/layers/dialog';
import { Loader } from '@/ui/loader';
import { PrimaryText } from '@/ui/text';

type Props = {
  open: boolean;
  onClose: () => void;
  /** The user has agreed and may see the number. */
  agreed: boolean;
  onAgree: () => void;
  /** Absent while it is on its way. */
  number?: string;
};

/** A member's phone number, shown only after the user has agreed to the privacy notice. */
export function ViewContactModal({ open, onClose, agreed, onAgree, number }: Props) {
  const { titleText } = useThemeColors();
  return (
    <Dialog open={open} onClose={onClose} title="Alert message!" critical backdropCloses={false}>
      <Question>Are you sure you want to view the contact details?</Question>
      <PrimaryText style={styles.notice}>
        Privacy concerns: You are aware that sharing personal information may involve certain
        privacy risks, and you willingly assume those risks.
      </PrimaryText>
      {agreed ? (
        <View style={styles.contact}>
          {number ? (
            <PrimaryText selectable style={[styles.number, { color: titleText }]}>
              {number}
            </PrimaryText>
          ) : (
            <View style={styles.awaited}>
              <Loader color={titleText} />
            </View>
          )}
          <PrimaryButton
            title="call now"
            disabled={!number}
            style={styles.call}
            onPress={() => dialCall(number)}
          />
        </View>
      ) : (
        <PrimaryButton critical title="Yes, view contact" onPress={onAgree} />
      )}
    </Dialog>
  );
}

const styles = StyleSheet.create({
  notice: { lineHeight: 22 },
  contact: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  number: { flex: 1, fontSize: 26, letterSpacing: 2, textAlign: 'center' },
  awaited: { flex: 1, alignItems: 'center' },
  call: { paddingHorizontal: 16 },
});
