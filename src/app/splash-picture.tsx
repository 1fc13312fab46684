import { useEffect, useState } from 'react';
import { Animated, Easing, Platform, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useScheme, useThemeColors } from '@/common/theme';

const GROW_MS = 1200;

const startedAt = Date.now();

/** Milliseconds since the app's first picture. */
export const sinceStart = () => Date.now() - startedAt;

const pictures = {
  light: require('../../assets/images/splashNewLight.png'),
  dark: require('../../assets/images/splashNewDark.png'),
};

/** Runs from 0 to 1 while the mark arrives; drawn again meanwhile, it goes on where it was. */
function useArrival(easing: (part: number) => number) {
  const [value] = useState(() => new Animated.Value(easing(Math.min(1, sinceStart() / GROW_MS))));
  useEffect(() => {
    Animated.timing(value, {
      toValue: 1,
      duration: Math.max(0, GROW_MS - sinceStart()),
      easing,
      useNativeDriver: Platform.OS !== 'web',
    }).start();
  }, [value, easing]);
  return value;
}

const grow = Easing.out(Easing.exp);
const fade = Easing.inOut(Easing.quad);

/** The mark on the screen's background: the first thing to be seen, so it stands on very little. */
export function SplashPicture() {
  const scheme = useScheme();
  const { primaryBackground } = useThemeColors();
  const [width] = useState(useWindowDimensions().width);
  const side = width * 0.6;
  const scale = useArrival(grow);
  const opacity = useArrival(fade);
  return (
    <View style={[styles.centre, { backgroundColor: primaryBackground }]}>
      <Animated.Image
        aria-label="KX"
        source={pictures[scheme]}
        resizeMode="contain"
        style={{ width: side, height: side, opacity, transform: [{ scale }] }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
