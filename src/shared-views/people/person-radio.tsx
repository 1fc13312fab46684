import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { RadioMark } from '@/ui/forms/radio';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

type Props = {
  name: string;
  /** Lines that tell two persons of the same name apart. Empty ones aren't drawn. */
  lines?: (string | number | null | undefined)[];
  chosen: boolean;
  onPress: () => void;
};

/** One person in a list from which the user picks. */
export function PersonRadio({ name, lines = [], chosen, onPress }: Props) {
  const { buttonBackground, secondaryText } = useThemeColors();
  const shown = lines.filter(Boolean);
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      aria-label={[name, ...shown].join(', ')}
      onPress={onPress}
      style={styles.row}
    >
      <RadioMark chosen={chosen} color={chosen ? buttonBackground : secondaryText} />
      <View style={styles.texts}>
        <PrimaryText>{name}</PrimaryText>
        {shown.map((line, index) => (
          <PrimaryText key={index}>{line}</PrimaryText>
        ))}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
});
