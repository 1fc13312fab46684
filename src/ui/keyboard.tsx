import { useRef, useState, type ReactNode } from 'react';
import { KeyboardAvoidingView, Platform, StyleSheet, View } from 'react-native';

/**
 * How a scrolling list or page puts the keyboard away. Browsers have none, and would take any
 * scrolling for a drag, so that a field lost its focus while its user types.
 */
export const dismissOnDrag = Platform.OS === 'web' ? 'none' : 'on-drag';

/** Ends where the phone's keyboard begins, wherever on the screen it stands. */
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
        behavior={Platform.OS === 'ios' ? 'padding' : 'height'}
        keyboardVerticalOffset={top}
        style={styles.fill}
      >
        {children}
      </KeyboardAvoidingView>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
