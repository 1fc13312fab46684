import { StyleSheet, View } from 'react-native';

import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { Question } from '@/ui/layers/alert-modal';
import { Dialog } from '@/ui/layers/dialog';
import { PrimaryText } from '@/ui/text';

type Props = {
  open: boolean;
  onClose: () => void;
  onContinue: () => void;
  /** The two names, to be compared. */
  names: string[];
  title?: string;
  text?: string;
};

/** Asks whether the picked member is the right one, as his name differs from the record's. */
export function AreYouSureModal(props: Props) {
  const { open, onClose, onContinue, names, title } = props;
  const { text = "Dikshyarthi's name and selected philanthropy name are not matching" } = props;
  return (
    <Dialog open={open} onClose={onClose} title={title ?? ' Select a family member'}>
      {!title && <Question>Names not matching !!</Question>}
      <PrimaryText style={styles.explanation}>{text}</PrimaryText>
      <View>
        {names.map((name, index) => (
          <PrimaryText key={index} style={styles.name}>
            {name}
          </PrimaryText>
        ))}
      </View>
      <PrimaryButton critical icon="check" title="Yes, Continue" onPress={onContinue} />
      <ButtonOpacity label="No, cancel" onPress={onClose} />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  explanation: { lineHeight: 22 },
  name: { fontFamily: 'Manrope-SemiBold', lineHeight: 24 },
});
