import { StatusBar } from 'expo-status-bar';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScheme, useThemeColors } from '@/common/theme';

/** The frame of a whole screen: its background, the space of notch and bars, the status bar. */
export function PrimaryView({ children }: { children: ReactNode }) {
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
    <View style={[styles.fill, padding, { backgroundColor: primaryBackground }]}>
      <StatusBar style={scheme === 'dark' ? 'light' : 'dark'} animated />
      <View style={styles.fill}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
