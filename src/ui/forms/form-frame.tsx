import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { showError } from '@/common/toast';

import { FadeOverlay } from '../fade-overlay';
import { useTightRoom } from '../keyboard';
import { BottomBar } from '../layers/bottom-bar';
import { useSheetHeight } from '../layers/sheet';

/**
 * What `OnePageForm` and `StepForm` share: an invalid form scrolls to its first message, submit
 * waits for look-ups in flight, and the fields are locked while the form is being sent. `renewing`:
 * the stored record is being loaded again. Submit waits for it, or would undo what is new in it.
 */
export function useFormFrame(busy: boolean, renewing = false) {
  const [refusal, setRefusal] = useState({ count: 0, isTold: false });
  const [blocks, setBlocks] = useState(0);

  function refuse(text?: string) {
    setRefusal(({ count }) => ({ count: count + 1, isTold: Boolean(text) }));
    if (text) showError(text);
  }

  return {
    refuse,
    /** The buttons that lead forward are disabled. */
    waiting: busy || renewing || blocks > 0,
    /** For the `FormPage`. */
    page: {
      refusals: refusal.count,
      announces: !refusal.isTold,
      locked: busy,
      onBlock: setBlocks,
    },
  };
}

type Props = {
  children: ReactNode;
  /** Stay in view under the page. */
  buttons?: ReactNode;
  /** False for a moment after the buttons have changed: they ignore taps then. */
  settled?: boolean;
};

/** Fills a screen or a sheet with a form's page and its buttons. */
export function FormFrame({ children, buttons, settled = true }: Props) {
  const inSheet = useSheetHeight();
  // On a screen the keyboard covers the buttons; in a sheet only where there is too little room.
  const underKeyboard = useTightRoom() && inSheet !== undefined;
  return (
    <View style={[styles.form, inSheet ? { height: inSheet } : styles.fill]}>
      {children}
      {buttons && (
        <BottomBar
          style={[styles.buttons, !settled && styles.atRest, underKeyboard && styles.underKeyboard]}
        >
          <FadeOverlay />
          {buttons}
        </BottomBar>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  form: { flexShrink: 1, overflow: 'hidden' },
  fill: { flex: 1 },
  buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 20, paddingVertical: 12 },
  underKeyboard: { position: 'absolute', top: '100%', left: 0, right: 0 },
  atRest: { pointerEvents: 'box-only' },
});
