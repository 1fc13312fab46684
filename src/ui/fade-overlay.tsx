import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { useSheetHeight } from './layers/sheet';

/** The colour of what lies behind: a sheet has another one than a page. */
export function useGround() {
  const { primaryBackground, secondaryBackground } = useThemeColors();
  return useSheetHeight() ? secondaryBackground : primaryBackground;
}

type Props = {
  /** Stands in a bar over the page, not in one under it. */
  below?: boolean;
};

/** Softens what scrolls under the bar that holds it. */
export function FadeOverlay({ below = false }: Props) {
  const ground = useGround();
  return (
    <LinearGradient
      colors={below ? [ground, `${ground}00`] : [`${ground}00`, ground]}
      style={[styles.fade, below ? styles.below : styles.above]}
    />
  );
}

const styles = StyleSheet.create({
  fade: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  above: { bottom: '100%', height: 40 },
  below: { top: '100%', height: 12 },
});
