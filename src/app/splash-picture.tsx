import { useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useScheme, useThemeColors } from '@/common/theme';

import { Arriving } from './arriving';

const pictures = {
  light: require('../../assets/images/splashNewLight.png'),
  dark: require('../../assets/images/splashNewDark.png'),
};

/** The mark on the screen's background. It is the first thing shown, so it imports very little. */
export function SplashPicture() {
  const scheme = useScheme();
  const { primaryBackground } = useThemeColors();
  const [width] = useState(useWindowDimensions().width);
  const side = width * 0.6;
  return (
    <View style={[styles.centre, { backgroundColor: primaryBackground }]}>
      <Arriving>
        <Image
          accessible
          aria-label="KX"
          source={pictures[scheme]}
          // In browsers a newly mounted `Image` is empty at first: the mark would flicker when the
          // app takes over.
          defaultSource={pictures[scheme]}
          resizeMode="contain"
          style={{ width: side, height: side }}
        />
      </Arriving>
    </View>
  );
}

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
