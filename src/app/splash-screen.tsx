import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { css, cubicBezier } from 'react-native-reanimated';

import { resetAndNavigate } from '@/common/navigation';
import { useScheme } from '@/common/theme';
import { AppImages } from '@/ui/images';
import { PrimaryView } from '@/ui/screen';

const HAND_OVER_MS = 2000;

const grow = { from: { transform: [{ scale: 0 }] }, to: { transform: [{ scale: 1 }] } };
const fade = { from: { opacity: 0 }, to: { opacity: 1 } };
const exponentialOut = cubicBezier(0.16, 1, 0.3, 1);
const quadraticInOut = cubicBezier(0.45, 0, 0.55, 1);

/** Grows and fades in the mark, then always hands over to sign-in. */
export function SplashScreen() {
  const scheme = useScheme();
  const [width] = useState(useWindowDimensions().width);
  const side = width * 0.6;

  useEffect(() => {
    const timer = setTimeout(() => resetAndNavigate('Auth'), HAND_OVER_MS);
    return () => clearTimeout(timer);
  }, []);

  return (
    <PrimaryView>
      <View style={styles.centre}>
        <Animated.Image
          aria-label="KX"
          source={scheme === 'dark' ? AppImages.splashNewDark : AppImages.splashNewLight}
          resizeMode="contain"
          style={[arriving.mark, { width: side, height: side }]}
        />
      </View>
    </PrimaryView>
  );
}

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});

const arriving = css.create({
  mark: {
    animationName: [grow, fade],
    animationDuration: 1200,
    animationTimingFunction: [exponentialOut, quadraticInOut],
  },
});
