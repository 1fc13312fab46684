import { StyleSheet, View } from 'react-native';

import { useSettled } from '@/common/use-settled';

/**
 * Takes the taps meant for what stands before it in the same view, just after `over` has changed: the
 * second tap of a double tap must not hit what has come to lie there.
 */
export const Shield = ({ over }: { over: unknown }) => (useSettled(over, over) ? null : <Cover />);

/** Takes every tap. Views under it keep their own `pointerEvents`, which a browser's parts let through. */
export const Cover = () => <View style={styles.cover} />;

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    // On Android, gestures such as a pen's go through a view without a background.
    backgroundColor: '#00000001',
  },
});
