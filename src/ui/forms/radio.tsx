import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { Pressable } from '../pressable';
import { PrimaryText } from '../text';

type ButtonProps = { label: string; chosen: boolean; onPress: () => void };

/** One of a few choices that stand side by side. */
export function RadioButton({ label, chosen, onPress }: ButtonProps) {
  const { buttonBackground, secondaryText } = useThemeColors();
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      aria-label={label}
      onPress={onPress}
      style={styles.button}
    >
      <RadioMark chosen={chosen} color={chosen ? buttonBackground : secondaryText} />
      <PrimaryText>{label}</PrimaryText>
    </Pressable>
  );
}

/** The round mark of a choice among several. */
export function RadioMark({ chosen, color }: { chosen: boolean; color?: string }) {
  const { primaryText } = useThemeColors();
  const ink = color ?? primaryText;
  return (
    <View style={[styles.ring, { borderColor: ink }]}>
      {chosen && <View style={[styles.dot, { backgroundColor: ink }]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  button: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  ring: {
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
