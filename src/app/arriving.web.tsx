import { useState, type ReactNode } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

import { ARRIVAL_MS, sinceStart } from './since-start';

/**
 * Grows and fades in, by a CSS animation: React Native's `Animated` would make the script before
 * the first paint half as large again.
 */
export function Arriving({ children }: { children: ReactNode }) {
  // After a remount the animation goes on where it was.
  const [animationDelay] = useState(() => `${-sinceStart()}ms`);
  return <View style={[styles.arriving, { animationDelay } as ViewStyle]}>{children}</View>;
}

const styles = StyleSheet.create({
  arriving: {
    animationKeyframes: {
      from: { opacity: 0, transform: 'scale(0)' },
      to: { opacity: 1, transform: 'scale(1)' },
    },
    animationDuration: `${ARRIVAL_MS}ms`,
    animationTimingFunction: 'cubic-bezier(0.16, 1, 0.3, 1)',
  } as ViewStyle,
});
