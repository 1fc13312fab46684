import { useEffect, useState, type ReactNode } from 'react';
import { Animated, Easing } from 'react-native';

import { ARRIVAL_MS, sinceStart } from './since-start';

type Curve = (part: number) => number;

/**
 * Animates from 0 to 1. The time counts from the app's start, so that the animation continues after
 * a remount.
 */
function useArrival(easing: Curve) {
  const [value] = useState(
    () => new Animated.Value(easing(Math.min(1, sinceStart() / ARRIVAL_MS))),
  );
  useEffect(() => {
    const duration = Math.max(0, ARRIVAL_MS - sinceStart());
    Animated.timing(value, { toValue: 1, duration, easing, useNativeDriver: true }).start();
  }, [value, easing]);
  return value;
}

const exponential = Easing.out(Easing.exp);
const quadratic = Easing.inOut(Easing.quad);

/** Grows and fades in. */
export function Arriving({ children }: { children: ReactNode }) {
  const scale = useArrival(exponential);
  const opacity = useArrival(quadratic);
  return <Animated.View style={{ opacity, transform: [{ scale }] }}>{children}</Animated.View>;
}
