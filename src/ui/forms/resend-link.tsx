import { StyleSheet } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { Pressable } from '../pressable';
import { PrimaryText } from '../text';

type Props = {
  /** Seconds until it can be pressed. */
  seconds: number;
  onPress: () => void;
  /** Grey, though it can be pressed: no further code is expected. */
  faint?: boolean;
};

/** Asks for another one-time code. */
export function ResendLink({ seconds, onPress, faint = false }: Props) {
  const { buttonBackground, secondaryText } = useThemeColors();
  const waiting = seconds > 0;
  return (
    <Pressable role="button" disabled={waiting} onPress={onPress} style={styles.link}>
      <PrimaryText style={{ color: waiting || faint ? secondaryText : buttonBackground }}>
        {waiting ? `Resend after ${seconds}s` : 'Resend code'}
      </PrimaryText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { minHeight: 44, alignSelf: 'center', justifyContent: 'center', paddingHorizontal: 12 },
});
