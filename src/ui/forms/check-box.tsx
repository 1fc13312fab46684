import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { Icon } from '../icons/icon';
import { Pressable } from '../pressable';
import { PrimaryText } from '../text';

type Props = { label: string; checked: boolean; onChange: (checked: boolean) => void };

export function CheckBox({ label, checked, onChange }: Props) {
  const { buttonBackground, secondaryText } = useThemeColors();
  return (
    <Pressable
      role="checkbox"
      aria-checked={checked}
      aria-label={label}
      onPress={() => onChange(!checked)}
      style={styles.row}
    >
      <View style={styles.mark}>
        <Icon
          name={checked ? 'check-box' : 'check-box-outline-blank'}
          type="MaterialIcons"
          size={24}
          color={checked ? buttonBackground : secondaryText}
        />
      </View>
      <PrimaryText style={styles.label}>{label}</PrimaryText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12 },
  // The icon has an empty margin of its own.
  mark: { marginHorizontal: -3 },
  label: { flexShrink: 1 },
});
