import { StyleSheet, View, type GestureResponderEvent } from 'react-native';
import { create } from 'zustand';

import { useSettled } from '@/common/use-settled';

/** So far from the first tap the second one of a double tap may land. */
const REACH = 48;

let lastTouch = { left: -REACH, top: -REACH };

const useShielded = create<{ place?: typeof lastTouch }>(() => ({}));

/** For the view that holds everything: it hears of each touch first, and takes none. */
export const touchWatch = {
  onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
    lastTouch = { left: nativeEvent.pageX - REACH, top: nativeEvent.pageY - REACH };
    return false;
  },
};

/**
 * Something else has come to lie under the finger: the second tap of a double tap must not hit it.
 * Taps elsewhere are meant for what is there now, and count at once.
 */
export const shieldTouch = () => useShielded.setState({ place: { ...lastTouch } });

/** Stands once, above screens and layers. */
export function TouchShield() {
  const { place } = useShielded();
  return useSettled(place, place) ? null : <View style={[styles.cover, styles.touch, place]} />;
}

/** Takes every tap. Views under it keep their own `pointerEvents`, which a browser's parts let through. */
export const Cover = () => <View style={[styles.cover, StyleSheet.absoluteFill]} />;

const styles = StyleSheet.create({
  // On Android, gestures such as a pen's go through a view without a background.
  cover: { backgroundColor: '#00000001' },
  touch: { position: 'absolute', width: 2 * REACH, height: 2 * REACH },
});
