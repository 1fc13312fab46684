import { LinearGradient } from 'expo-linear-gradient';
import { createContext, useContext } from 'react';
import { StyleSheet } from 'react-native';

import { useThemeColors, type Palette } from '@/common/theme';

/** The background's colour, by its palette name: sheets and dialogs have another one than pages. */
export const Ground = createContext<keyof Palette>('primaryBackground');

export const useGround = () => useThemeColors()[useContext(Ground)];

type Props = {
  /** Draws the fade below its bar: for a bar at the top of the page instead of at its foot. */
  below?: boolean;
  /** For the upper edge of scrolling content. Goes after the content, in the same view. */
  inside?: boolean;
};

/** Goes into a bar, and fades out the content that scrolls under it. */
export function FadeOverlay({ below = false, inside = false }: Props) {
  const ground = useGround();
  const place = below ? styles.below : styles.above;
  return (
    <LinearGradient
      colors={below || inside ? [ground, `${ground}00`] : [`${ground}00`, ground]}
      style={[styles.fade, inside ? styles.inside : place]}
    />
  );
}

const styles = StyleSheet.create({
  fade: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  above: { bottom: '100%', height: 24 },
  below: { top: '100%', height: 12 },
  inside: { top: 0, height: 12 },
});
