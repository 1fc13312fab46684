import { StyleSheet, View } from 'react-native';

import { copySerial, dialCall } from '@/common/device';
import { useThemeColors } from '@/common/theme';
import { useSettled } from '@/common/use-settled';
import { PrimaryButton } from '@/ui/buttons';
import { Question } from '@/ui/layers/alert-modal';
import { Dialog } from '@/ui/layers/dialog';
import { Loader } from '@/ui/loader';
import { PrimaryText } from '@/ui/text';

import type { ContactNotice } from './contact-notices';

type Props = {
  open: boolean;
  onClose: () => void;
  notice: ContactNotice;
  /** The user has agreed and may see the number. */
  agreed: boolean;
  onAgree: () => void;
  /** Undefined while loading. A null means that the service has no number. */
  numbers?: (string | null)[];
};

/** A member's phone number, shown only after the user has agreed to the notice. */
export function ViewContactModal({ open, onClose, notice, agreed, onAgree, numbers }: Props) {
  // A double tap on the consent must not dial the number.
  const settled = useSettled(agreed, false);
  return (
    <Dialog
      open={open}
      onClose={onClose}
      title="Alert message!"
      critical
      backdropCloses={notice.backdropCloses ?? false}
      footer={
        agreed ? (
          <View style={styles.numbers}>
            {(numbers ?? [undefined]).map((number) => (
              <Contact
                key={String(number)}
                number={number}
                call={notice.call}
                onCall={() => settled && dialCall(number)}
              />
            ))}
          </View>
        ) : (
          <PrimaryButton critical title="Yes, view contact" onPress={onAgree} />
        )
      }
    >
      <Question>Are you sure you want to view the contact details?</Question>
      {notice.points.map(({ title, text }) => (
        <PrimaryText key={title} style={styles.notice}>
          <PrimaryText style={styles.point}>{`${title}: `}</PrimaryText>
          {text}
        </PrimaryText>
      ))}
    </Dialog>
  );
}

type ContactProps = { number?: string | null; call: string; onCall: () => void };

function Contact({ number, call, onCall }: ContactProps) {
  const { titleText } = useThemeColors();
  if (number === null) {
    return (
      <PrimaryText role="status" style={styles.none}>
        There is no contact number
      </PrimaryText>
    );
  }
  return (
    // The button wraps below a number that leaves no room beside it.
    <View style={styles.contact}>
      {number ? (
        <PrimaryText
          selectable
          aria-label={`Copy ${number}`}
          onPress={() => copySerial(number, 'Copied ✓')}
          style={[styles.number, { color: titleText }]}
        >
          {number}
        </PrimaryText>
      ) : (
        <View style={styles.awaited}>
          <Loader color={titleText} />
          <PrimaryText role="status">Verifying…</PrimaryText>
        </View>
      )}
      <PrimaryButton title={call} disabled={!number} style={styles.call} onPress={onCall} />
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { lineHeight: 22 },
  point: { fontFamily: 'Manrope-SemiBold' },
  none: { textAlign: 'center', padding: 12 },
  numbers: { gap: 12 },
  contact: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  number: { flexGrow: 1, fontSize: 26, letterSpacing: 2, textAlign: 'center' },
  awaited: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  call: { flexGrow: 1, paddingHorizontal: 16 },
});
