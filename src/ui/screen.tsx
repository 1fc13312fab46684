import { StatusBar } from 'expo-status-bar';
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScheme, useThemeColors } from '@/common/theme';

type Props = { children?: ReactNode; style?: StyleProp<ViewStyle> };

/** The frame of a whole screen: its background, the space of notch and bars, the status bar. */
export function PrimaryView({ children, style }: Props) {
  const { primaryBackground } = useThemeColors();
  const scheme = useScheme();
  const insets = useSafeAreaInsets();
  const padding = {
    paddingTop: insets.top,
    paddingBottom: insets.bottom,
    paddingLeft: insets.left,
    paddingRight: insets.right,
  };
  return (
    <View style={[styles.frame, padding, { backgroundColor: primaryBackground }, style]}>
      <StatusBar style={scheme === 'dark' ? 'light' : 'dark'} animated />
      <View style={styles.content}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1 },
  content: { flex: 1 },
});
