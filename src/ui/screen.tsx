import { StatusBar } from 'expo-status-bar';
import { useContext, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScheme, useThemeColors } from '@/common/theme';
import { LayerIsOpen } from '@/common/use-back-handler';
import { useMenuRoom } from '@/common/use-menu-beside';
import { wheelBeside } from '@/platform/wheel-beside';

/** The frame of a whole screen: its background, room for notch and system bars, the status bar. */
export function PrimaryView({ children }: { children: ReactNode }) {
  const { primaryBackground } = useThemeColors();
  const scheme = useScheme();
  const insets = useSafeAreaInsets();
  const inLayer = useContext(LayerIsOpen) !== undefined;
  const padding = {
    paddingTop: insets.top,
    paddingBottom: insets.bottom,
    // A menu beside the screen stands between it and the notch.
    paddingLeft: useMenuRoom() ? 0 : insets.left,
    paddingRight: insets.right,
  };
  return (
    <View {...wheelBeside} style={[styles.fill, padding, { backgroundColor: primaryBackground }]}>
      <StatusBar style={scheme === 'dark' ? 'light' : 'dark'} animated />
      <View role={inLayer ? undefined : 'main'} style={styles.column}>
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // In a wide window a label and its value would stand too far apart to be read together.
  column: { flex: 1, width: '100%', maxWidth: 640, alignSelf: 'center' },
});
