import { StyleSheet, View, type GestureResponderEvent } from 'react-native';
import { create } from 'zustand';

import { useSettled } from '@/common/use-settled';

/** How far from the first tap the second one of a double tap may land. */
const REACH = 48;

let lastTouch = { left: -REACH, top: -REACH };

const useShielded = create<{ place?: typeof lastTouch }>(() => ({}));

/** For the root view: it sees each touch in the capture phase, and never becomes its responder. */
export const touchWatch = {
  onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
    lastTouch = { left: nativeEvent.pageX - REACH, top: nativeEvent.pageY - REACH };
    return false;
  },
};

/**
 * Call it when the layout under the finger changes: the second tap of a double tap must not hit the
 * new content. For a moment it blocks taps near the last one. Taps elsewhere count at once.
 */
export const shieldTouch = () => shield(lastTouch);

/**
 * Returns a function that does the same later, as when a response comes, at the place that is
 * touched now: the user may have gone on elsewhere by then.
 */
export function shieldTouchLater() {
  const touched = lastTouch;
  return () => shield(touched);
}

const shield = (place: typeof lastTouch) => useShielded.setState({ place: { ...place } });

/** Mounted once, above screens and layers. */
export function TouchShield() {
  const { place } = useShielded();
  return useSettled(place, place) ? null : <View style={[styles.cover, styles.touch, place]} />;
}

/**
 * An overlay that takes every tap. `pointerEvents: 'none'` around the content isn't enough: in
 * browsers, views inside that set their own `pointerEvents` still get taps.
 */
export const Cover = () => <View style={[styles.cover, StyleSheet.absoluteFill]} />;

/**
 * For the body of a layer that opens by itself: at first a tap may still be meant for what was
 * there before.
 */
export const OpeningCover = () => (useSettled(true, false) ? null : <Cover />);

const styles = StyleSheet.create({
  // On Android, gestures such as drawing a signature go through a view without a background.
  cover: { backgroundColor: '#00000001' },
  touch: { position: 'absolute', width: 2 * REACH, height: 2 * REACH },
});
