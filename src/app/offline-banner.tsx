import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';

import { useThemeColors } from '@/common/theme';
import { useNetwork } from '@/common/use-network';
import { usePresence } from '@/ui/layers/overlay';
import { PrimaryText } from '@/ui/text';

const SLIDE_IN_MS = 380;
const SLIDE_OUT_MS = 240;
const HEIGHT = 24;

const useOffline = () => useNetwork()?.online === false;

/** Adds the banner to the bottom safe area inset, so that it covers no button. */
export function AboveOfflineBanner({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const bottom = insets.bottom + (useOffline() ? HEIGHT : 0);
  return <SafeAreaInsetsContext value={{ ...insets, bottom }}>{children}</SafeAreaInsetsContext>;
}

/** A bar along the bottom edge of every screen while the phone has no internet. */
export function OfflineBannerBottom() {
  const colors = useThemeColors();
  const insets = useSafeAreaInsets();
  const { present, shown } = usePresence(useOffline(), SLIDE_OUT_MS);
  if (!present) return null;

  const height = HEIGHT + insets.bottom;
  return (
    <Animated.View
      role="status"
      style={[
        styles.bar,
        {
          height,
          paddingBottom: insets.bottom,
          backgroundColor: colors.modalButton,
          transform: [{ translateY: shown ? 0 : height + 8 }],
          transitionProperty: 'transform',
          transitionDuration: shown ? SLIDE_IN_MS : SLIDE_OUT_MS,
        },
      ]}
    >
      <PrimaryText style={[styles.text, { color: colors.primaryBackground }]}>
        No internet connection
      </PrimaryText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  text: { fontFamily: 'Manrope-SemiBold', fontSize: 14 },
});
