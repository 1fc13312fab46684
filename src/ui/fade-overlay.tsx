import { LinearGradient } from 'expo-linear-gradient';
import { createContext, useContext } from 'react';
import { StyleSheet } from 'react-native';

import { useThemeColors, type Palette } from '@/common/theme';

/** What lies behind: sheets and dialogs have another colour than pages. */
export const Ground = createContext<keyof Palette>('primaryBackground');

export const useGround = () => useThemeColors()[useContext(Ground)];

type Props = {
  /** Stands in a bar over the page, not in one under it. */
  below?: boolean;
  /** Stands after what scrolls, at its upper edge. */
  inside?: boolean;
};

/** Softens what scrolls under the bar that holds it. */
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
