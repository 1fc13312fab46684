import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { Switch } from '@/ui/forms/switch';
import { Loader } from '@/ui/loader';
import { PrimaryText } from '@/ui/text';

type Props = {
  label: string;
  /** What both positions mean. */
  states: { on: string; off: string };
  value: boolean;
  onChange: (value: boolean) => void;
  /** While the service is told of a change. */
  busy: boolean;
  disabled?: boolean;
};

/** A switch with its name and with what it stands for now. */
export function StateSwitch({ label, states, value, onChange, busy, disabled }: Props) {
  const { borderColor, primaryText, modalButton } = useThemeColors();
  return (
    <View style={[styles.box, { borderColor }]}>
      <PrimaryText style={styles.label}>{label}</PrimaryText>
      {busy ? (
        <Loader color={primaryText} />
      ) : (
        <View style={[styles.chip, { borderColor }]}>
          <PrimaryText style={{ color: value ? primaryText : modalButton }}>
            {value ? states.on : states.off}
          </PrimaryText>
        </View>
      )}
      <Switch label={label} value={value} onChange={onChange} disabled={disabled} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderWidth: 1,
    borderRadius: 8,
    padding: 12,
  },
  label: { flex: 1 },
  chip: { borderWidth: 1, borderRadius: 8, paddingHorizontal: 10, paddingVertical: 4 },
});
