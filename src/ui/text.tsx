import { Platform, StyleSheet, Text, type TextProps } from 'react-native';

import { useThemeColors } from '@/common/theme';

/**
 * For amounts: all digits have the same width, so they don't move while the amount changes. The
 * feature that shows amounts loads this font.
 */
export const MONO = Platform.select({
  web: 'DMMono-Medium, monospace',
  default: 'DMMono-Medium',
});

/** How far titles grow with the phone's text size: larger ones would leave no room for the rest. */
export const TITLE_GROWTH = 1.3;

/** Text in the app's body font and, unless its style names one, the palette's text colour. */
export function PrimaryText({ style, ...rest }: TextProps) {
  const { primaryText } = useThemeColors();
  return <Text style={[styles.text, { color: primaryText }, style]} {...rest} />;
}

const styles = StyleSheet.create({
  text: {
    fontFamily: 'Manrope-Medium',
    fontSize: 16,
    includeFontPadding: false,
    // Ligatures would draw the "--" of an empty value as one dash.
    fontVariant: ['no-common-ligatures'],
  },
});
