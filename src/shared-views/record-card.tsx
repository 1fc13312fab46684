import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { copySerial } from '@/common/device';
import { useThemeColors } from '@/common/theme';
import { Loader } from '@/ui/loader';
import { reach } from '@/ui/reach';
import { PrimaryText } from '@/ui/text';

type Value = string | number | null | undefined;

/** One line of a card. */
export type CardRow = {
  label: string;
  value: Value | ReactNode;
  /** Shown for an absent or empty value; nothing unless told otherwise. */
  empty?: string;
  /** A press copies the value and says so, in the words given here or the usual ones. */
  copy?: boolean | string;
  onPress?: () => void;
  /** False leaves the line out. */
  when?: boolean;
};

export type CardAction = {
  title: string;
  onPress: () => void;
  busy?: boolean;
  disabled?: boolean;
  /** Filled rather than outlined. */
  filled?: boolean;
};

type Props = { rows: CardRow[]; actions?: CardAction[]; children?: ReactNode };

/** One record as a bordered box: label and value line by line, its actions below. */
export function RecordCard({ rows, actions = [], children }: Props) {
  const { borderColor } = useThemeColors();
  return (
    <View role="article" style={[styles.card, { borderColor }]}>
      <CardRows rows={rows} />
      {children}
      {actions.length > 0 && (
        <View style={styles.actions}>
          {actions.map((action) => (
            <CardButton key={action.title} {...action} />
          ))}
        </View>
      )}
    </View>
  );
}

/** The lines of a card or of a section of a record. */
export const CardRows = ({ rows }: { rows: CardRow[] }) =>
  rows.filter(({ when }) => when !== false).map((row) => <CardLine key={row.label} {...row} />);

const isText = (value: unknown): value is Value =>
  value === null || value === undefined || typeof value === 'string' || typeof value === 'number';

function CardLine({ label, ...value }: CardRow) {
  const { secondaryText } = useThemeColors();
  return (
    <View style={styles.line}>
      <PrimaryText style={[styles.label, { color: secondaryText }]}>{label}</PrimaryText>
      <CardValue {...value} />
    </View>
  );
}

function CardValue({ value, empty, copy, onPress }: Omit<CardRow, 'label'>) {
  const { buttonBackground } = useThemeColors();
  // A count of 0 is something to show.
  if (!value && value !== 0) return <PrimaryText style={styles.value}>{empty}</PrimaryText>;
  if (!isText(value)) return value;
  if (copy) return <SerialChip serial={value} says={copy === true ? undefined : copy} />;
  if (!onPress) return <PrimaryText style={styles.value}>{value}</PrimaryText>;
  return (
    <Pressable role="button" onPress={onPress} style={styles.pressable}>
      <PrimaryText style={[styles.value, { color: buttonBackground }]}>{value}</PrimaryText>
    </Pressable>
  );
}

/** A serial number or family code; a press copies it and says so. */
export function SerialChip({ serial, says }: { serial: string | number; says?: string }) {
  const { borderColor, titleText } = useThemeColors();
  return (
    <Pressable
      role="button"
      aria-label={`Copy ${serial}`}
      onPress={() => copySerial(serial, says)}
      style={({ pressed }) => [styles.aroundChip, pressed && styles.pressed]}
    >
      <View style={[styles.chip, { backgroundColor: borderColor, borderColor }]}>
        <PrimaryText selectable style={[styles.serial, { color: titleText }]}>
          {serial}
        </PrimaryText>
      </View>
    </Pressable>
  );
}

function CardButton({ title, onPress, busy, disabled, filled }: CardAction) {
  const colors = useThemeColors();
  const ink = filled ? colors.buttonText : colors.buttonBackground;
  return (
    <Pressable
      role="button"
      aria-label={title}
      aria-busy={busy}
      disabled={disabled}
      // Not disabled: it would lose the keyboard's focus.
      onPress={busy ? undefined : onPress}
      style={({ pressed }) => [
        styles.button,
        { borderColor: colors.buttonBackground },
        filled && { backgroundColor: colors.buttonBackground },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {busy ? (
        <Loader size={20} color={ink} />
      ) : (
        <PrimaryText style={[styles.buttonText, { color: ink }]}>{title}</PrimaryText>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { borderWidth: 1, borderRadius: 8, padding: 12, gap: 16, marginBottom: 16 },
  line: {
    flexDirection: 'row',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    gap: 12,
  },
  label: { flexShrink: 0, maxWidth: '45%', fontFamily: 'Manrope-Regular' },
  // Without a least width a browser lets a long e-mail address run out of the card.
  value: { flexShrink: 1, minWidth: 0, textAlign: 'right' },
  pressable: { flexShrink: 1, minWidth: 0, ...reach(22) },
  aroundChip: reach(32),
  chip: { borderWidth: 1, borderRadius: 8, paddingHorizontal: 8, paddingVertical: 4 },
  serial: { fontFamily: 'Manrope-SemiBold' },
  actions: { flexDirection: 'row', gap: 12 },
  button: {
    flex: 1,
    minHeight: 44,
    borderWidth: 1,
    borderRadius: 5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  buttonText: { fontFamily: 'Manrope-SemiBold' },
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.4 },
});
