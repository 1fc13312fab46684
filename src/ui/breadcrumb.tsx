import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { Icon } from './icons/icon';
import { Pressable } from './pressable';
import { touchArea } from './touch-area';
import { PrimaryText } from './text';

type Props = {
  label: string;
  /** Its place in the trail, from 0. */
  index: number;
  onPress: (index: number) => void;
  /** True for the step on screen, and for one that the user may not go back to. */
  disabled?: boolean;
  /** The last step: no arrow follows it. */
  last?: boolean;
};

/** One step of the way from a whole country down to the area on screen. */
export function BreadcrumbItem({ label, index, onPress, disabled, last }: Props) {
  const { buttonBackground, secondaryText } = useThemeColors();
  return (
    <View style={styles.step}>
      <Pressable
        role="button"
        aria-current={last ? 'page' : undefined}
        disabled={disabled}
        onPress={() => onPress(index)}
        style={styles.name}
      >
        <PrimaryText style={{ color: disabled ? secondaryText : buttonBackground }}>
          {label}
        </PrimaryText>
      </Pressable>
      {!last && <Icon name="angle-right" type="Fontisto" size={12} color={secondaryText} />}
    </View>
  );
}

const styles = StyleSheet.create({
  step: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 5 },
  name: { flexShrink: 1, ...touchArea(22) },
});
