import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { PrimaryButton } from '../buttons';
import { FadeOverlay } from '../fade-overlay';
import { BlockSubmit, SubmitKeyDisabled } from '../forms/use-block-submit';
import { BottomBar } from './bottom-bar';
import { SidePanel, type PanelProps } from './side-panel';

type FilterProps = Omit<PanelProps, 'title' | 'footer'> & {
  title?: string;
  /** Without it there is no "Clear all". */
  onClear?: () => void;
  canClear?: boolean;
  /** Applies the edited filter. Returns false to leave the panel open. */
  onSubmit: () => boolean | void;
  submitTitle?: string;
  /** False while there is nothing to submit: the button is gone. */
  canSubmit?: boolean;
  /** While the submitted request is in flight. */
  busy?: boolean;
};

/** The fields of a list's filter (`useFilter`). As in a form, submit waits for their look-ups. */
export function FilterPanel(props: FilterProps) {
  const { title = 'Filters', onClear, canClear = true, children, ...rest } = props;
  const { onSubmit, submitTitle = 'Submit', canSubmit = true, busy = false, ...panel } = rest;
  const [blocks, setBlocks] = useState(0);
  const waiting = busy || blocks > 0;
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
      <BlockSubmit value={setBlocks}>
        <SubmitKeyDisabled value={waiting}>{children}</SubmitKeyDisabled>
      </BlockSubmit>
    </SidePanel>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 20, paddingVertical: 12 },
});
