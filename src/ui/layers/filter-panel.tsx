import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { ButtonOpacity, PrimaryButton } from '../buttons';
import { CustomHeader, type HeaderButton } from '../headers';
import { AboveKeyboard } from '../keyboard';
import { PrimaryView } from '../screen';
import { Layer, usePresence } from './overlay';

const SLIDE_MS = 200;

type PanelProps = {
  open: boolean;
  onClose: () => void;
  title: string;
  /** Beside the title. */
  buttons?: HeaderButton[];
  /** Stays in view under the fields: the panel's buttons. */
  footer?: ReactNode;
  /** False for a body that scrolls by itself, such as a long list. */
  scrolls?: boolean;
  /** Fields, one under the other. */
  children: ReactNode;
};

/** Slides in from the right over the whole screen. Its content is made anew at each opening. */
export function SidePanel(props: PanelProps) {
  const { open, onClose, title, buttons, footer, scrolls = true, children } = props;
  const { present, shown } = usePresence(open, SLIDE_MS);
  if (!present) return null;
  return (
    <Layer active={open} onClose={onClose}>
      <Animated.View
        role="dialog"
        aria-modal
        aria-label={title}
        style={[
          styles.fill,
          animated.sliding,
          { transform: [{ translateX: shown ? '0%' : '100%' }] },
        ]}
      >
        <PrimaryView>
          <CustomHeader title={title} onBack={onClose} buttons={buttons} />
          <AboveKeyboard>
            {scrolls ? (
              <ScrollView
                automaticallyAdjustKeyboardInsets
                keyboardShouldPersistTaps="handled"
                contentContainerStyle={styles.fields}
              >
                {children}
              </ScrollView>
            ) : (
              <View style={styles.fill}>{children}</View>
            )}
            {footer}
          </AboveKeyboard>
        </PrimaryView>
      </Animated.View>
    </Layer>
  );
}

type FilterProps = Omit<PanelProps, 'title' | 'footer'> & {
  title?: string;
  onClear: () => void;
  /** Makes the edited filter the one in force; the panel closes. */
  onSubmit: () => void;
  submitTitle?: string;
};

/** The fields of a list's filter. They edit a draft; "Submit" applies it. */
export function FilterPanel(props: FilterProps) {
  const { title = 'Filters', onClear, onSubmit, submitTitle = 'Submit', ...panel } = props;
  return (
    <SidePanel
      {...panel}
      title={title}
      footer={
        <View style={styles.buttons}>
          <ButtonOpacity label="Clear all" onPress={onClear} style={styles.clear} />
          <PrimaryButton
            title={submitTitle}
            style={styles.fill}
            onPress={() => {
              onSubmit();
              panel.onClose();
            }}
          />
        </View>
      }
    />
  );
}

const animated = css.create({
  sliding: { transitionProperty: 'transform', transitionDuration: SLIDE_MS },
});

const styles = StyleSheet.create({
  fill: { flex: 1 },
  fields: { padding: 20, gap: 20 },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 20 },
  clear: { flex: 1, height: 48, alignItems: 'center', justifyContent: 'center' },
});
