import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useThemeColors } from '@/common/theme';
import { watchNetwork } from '@/platform/network';
import { PrimaryText } from '@/ui/text';
import { usePresence } from '@/ui/overlay';

const SLIDE_IN_MS = 380;
const SLIDE_OUT_MS = 240;

/** A bar over the bottom edge of every screen while the phone has no internet. */
export function OfflineBannerBottom() {
  const colors = useThemeColors();
  const insets = useSafeAreaInsets();
  const [online, setOnline] = useState(true);
  useEffect(() => watchNetwork((state) => setOnline(state.online)), []);
  const { present, shown } = usePresence(!online, SLIDE_OUT_MS);
  if (!present) return null;

  const height = 24 + insets.bottom;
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
      <PrimaryText style={[styles.text, { color: colors.titleText }]}>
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
