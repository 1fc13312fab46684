import { StyleSheet } from 'react-native';

import { selectThemePreference, setThemePreference, useStateStore } from '@/common/state-store';
import { setItem } from '@/platform/key-value';
import { RadioMark } from '@/ui/forms/radio';
import { Dialog } from '@/ui/layers/dialog';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

const choices = ['light', 'dark', 'system'] as const;

/** The choice takes effect at once; a phone that can't store it forgets it at the next start. */
function choose(theme: (typeof choices)[number]) {
  setThemePreference(theme);
  setItem('themePreference', theme).catch(() => {});
}

export function ThemeModal({ open, onClose }: { open: boolean; onClose: () => void }) {
  const selected = useStateStore(selectThemePreference) ?? 'system';
  return (
    <Dialog
      open={open}
      onClose={onClose}
      title="Select Theme"
      place="bottom"
      backdropCloses={false}
    >
      {choices.map((choice) => (
        <Pressable
          key={choice}
          role="radio"
          aria-checked={choice === selected}
          aria-label={choice}
          style={styles.row}
          onPress={() => {
            choose(choice);
            onClose();
          }}
        >
          <PrimaryText>{choice}</PrimaryText>
          <RadioMark chosen={choice === selected} />
        </Pressable>
      ))}
    </Dialog>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
});
