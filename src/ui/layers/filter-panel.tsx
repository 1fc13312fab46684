import { useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { PrimaryButton } from '../buttons';
import { FadeOverlay } from '../fade-overlay';
import { HoldForm } from '../forms/use-hold-form';
import { CustomHeader, type HeaderIcon } from '../headers';
import { AboveKeyboard } from '../keyboard';
import { PrimaryView } from '../screen';
import { BottomBar } from './bottom-bar';
import { Layer, usePresence } from './overlay';

const SLIDE_MS = 200;

type PanelProps = {
  open: boolean;
  onClose: () => void;
  /** Runs once the panel is gone. What follows it, such as another screen, starts here. */
  onClosed?: () => void;
  title: string;
  /** What or whom it is about. */
  subtitle?: string;
  /** Beside the title. */
  icons?: HeaderIcon[];
  /** Stays in view under the fields: the panel's buttons. */
  footer?: ReactNode;
  /** False for a body that scrolls by itself, such as a long list. */
  scrolls?: boolean;
  /** Fields, one under the other. */
  children: ReactNode;
};

/** Slides in from the right over the whole screen. Its content is made anew at each opening. */
export function SidePanel(props: PanelProps) {
  const { open, onClose, onClosed, title, subtitle, icons } = props;
  const { footer, scrolls = true, children } = props;
  const { present, shown } = usePresence(open, SLIDE_MS, onClosed);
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
          <CustomHeader title={title} subtitle={subtitle} onBack={onClose} icons={icons} />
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
  /** Without it there is no "Clear all". */
  onClear?: () => void;
  canClear?: boolean;
  /** Makes the edited filter the one in force. Returns false to leave the panel open. */
  onSubmit: () => boolean | void;
  submitTitle?: string;
  /** False while there is nothing to submit: the button is gone. */
  canSubmit?: boolean;
  /** While what was submitted is on its way. */
  busy?: boolean;
};

/** The fields of a list's filter, which `useFilter` holds. What they look up is awaited, as in a form. */
export function FilterPanel(props: FilterProps) {
  const { title = 'Filters', onClear, canClear = true, children, ...rest } = props;
  const { onSubmit, submitTitle = 'Submit', canSubmit = true, busy = false, ...panel } = rest;
  const [holds, setHolds] = useState(0);
  const waiting = busy || holds > 0;
  return (
    <SidePanel
      {...panel}
      title={title}
      footer={
        <BottomBar style={styles.buttons}>
          <FadeOverlay />
          {onClear && (
            <PrimaryButton
              outlined
              title="Clear all"
              disabled={!canClear}
              onPress={onClear}
              style={styles.fill}
            />
          )}
          {canSubmit && (
            <PrimaryButton
              title={submitTitle}
              busy={waiting}
              disabled={waiting}
              style={styles.fill}
              onPress={() => {
                if (onSubmit() !== false) panel.onClose();
              }}
            />
          )}
        </BottomBar>
      }
    >
      <HoldForm value={setHolds}>{children}</HoldForm>
    </SidePanel>
  );
}

const animated = css.create({
  sliding: { transitionProperty: 'transform', transitionDuration: SLIDE_MS },
});

const styles = StyleSheet.create({
  fill: { flex: 1 },
  fields: { padding: 20, gap: 20 },
  buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 20, paddingVertical: 12 },
});
