import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { Icon } from './icons/icon';
import { PrimaryText } from './text';

type Props = {
  value: number | 'check';
  /** For a badge on an icon instead of a button. */
  small?: boolean;
  /** Light with a coloured border, for an outlined button. */
  outlined?: boolean;
};

/** A count or a check mark, on the upper right corner of its parent. */
export function Badge({ value, small, outlined }: Props) {
  const { titleText, primaryText, primaryBackground, buttonBackground } = useThemeColors();
  const filled = {
    backgroundColor: small ? primaryText : titleText,
    borderColor: primaryBackground,
  };
  const light = { backgroundColor: primaryBackground, borderColor: buttonBackground };
  const color = outlined ? titleText : primaryBackground;
  return (
    <View style={[styles.badge, small && styles.small, outlined ? light : filled]}>
      {value === 'check' ? (
        <Icon name="check" type="MaterialIcons" size={12} color={color} />
      ) : (
        <PrimaryText
          allowFontScaling={false}
          style={[styles.count, small && styles.smallCount, { color }]}
        >
          {value}
        </PrimaryText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    top: -8,
    right: -8,
    minWidth: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderWidth: 1,
    borderRadius: 10,
  },
  small: { top: -4, right: -4, minWidth: 16, height: 16, paddingHorizontal: 3 },
  count: { fontFamily: 'Manrope-SemiBold', fontSize: 12, lineHeight: 16 },
  smallCount: { fontSize: 10, lineHeight: 14 },
});
