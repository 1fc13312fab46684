import { useEffect, useRef, useState, type ReactNode } from 'react';
import { Keyboard, KeyboardAvoidingView, Platform, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/**
 * How a scrolling list or page puts the keyboard away. Browsers have none, and would take any
 * scrolling for a drag, so that a field lost its focus while its user types.
 */
export const dismissOnDrag = Platform.OS === 'web' ? 'none' : 'on-drag';

/**
 * Ends where the phone's keyboard begins, wherever on the screen it stands. An iPhone's scroll view
 * does better by itself, if told to with `automaticallyAdjustKeyboardInsets`: it also brings the
 * focused field into view.
 */
export function AboveKeyboard({ children }: { children: ReactNode }) {
  const frame = useRef<View>(null);
  const [top, setTop] = useState(0);
  return (
    <View
      ref={frame}
      style={styles.fill}
      onLayout={() => frame.current?.measureInWindow((_left, inWindow) => setTop(inWindow))}
    >
      <KeyboardAvoidingView
        enabled={Platform.OS !== 'ios'}
        behavior="padding"
        keyboardVerticalOffset={top}
        style={styles.fill}
      >
        {children}
      </KeyboardAvoidingView>
    </View>
  );
}

/** The keyboard's height as the phone tells it; 0 in browsers, which make room for it themselves. */
export function useKeyboardHeight() {
  const [height, setHeight] = useState(0);
  useEffect(() => {
    const [up, down] =
      Platform.OS === 'ios'
        ? (['keyboardWillShow', 'keyboardWillHide'] as const)
        : (['keyboardDidShow', 'keyboardDidHide'] as const);
    const listeners = [
      Keyboard.addListener(up, ({ endCoordinates }) => setHeight(endCoordinates.height)),
      Keyboard.addListener(down, () => setHeight(0)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);
  return height;
}

/** What the system's bar or the keyboard covers of the bottom of the screen. */
export function useCoveredBottom() {
  const { bottom } = useSafeAreaInsets();
  const keyboard = useKeyboardHeight();
  // Android doesn't count the bar under the keyboard.
  return Platform.OS === 'ios' ? Math.max(bottom, keyboard) : bottom + keyboard;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
