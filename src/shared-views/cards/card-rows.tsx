import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { copySerial } from '@/common/device';
import { useThemeColors } from '@/common/theme';
import { Pressable } from '@/ui/pressable';
import { touchArea } from '@/ui/touch-area';
import { PrimaryText } from '@/ui/text';

import { StatusMark, type Mark } from './status-mark';

type Value = string | number | null | undefined;

/** One line of a card or of a section. */
export type CardRow = {
  /** Without one the value has the line for itself. */
  label?: string;
  value: Value | ReactNode;
  /** Shown for an absent or empty value, in place of what the card shows for all of them. */
  empty?: string;
  /** The line by which a worker knows the record, mostly the member's name: drawn stronger. */
  title?: boolean;
  /** A count: drawn stronger. */
  figure?: boolean;
  /** In red, such as a refusal. */
  critical?: boolean;
  /** A round mark before the value. */
  mark?: Mark;
  /** A press copies the value and says so, in the words given here or the usual ones. */
  copy?: boolean | string;
  /** Makes the value a link. An absent value never is one. */
  onPress?: () => void;
  /** A link that doesn't stand out, such as a 0 behind which there is hardly anything. */
  quiet?: boolean;
  /** False leaves the line out. */
  when?: boolean;
};

export type CardRowsProps = {
  rows: CardRow[];
  /** Shown for absent and empty values; nothing unless told otherwise. */
  empty?: string;
  /** Each label above its value, for long texts, rather than beside it. */
  stacked?: boolean;
};

/** Label and value, line by line. */
export const CardRows = ({ rows, empty, stacked }: CardRowsProps) =>
  rows.map(
    ({ when, ...row }, index) =>
      when !== false && <CardLine key={index} empty={empty} {...row} stacked={stacked} />,
  );

type LineProps = Omit<CardRow, 'when'> & { stacked?: boolean };

function CardLine({ label, stacked, mark, ...value }: LineProps) {
  const hasRoom = isShort(isFilled(value.value) ? value.value : (value.empty ?? ''));
  const { secondaryText } = useThemeColors();
  const above = stacked || !label;
  return (
    <View style={above ? styles.stacked : styles.line}>
      {label ? (
        <PrimaryText
          style={[!above && [styles.label, hasRoom && styles.long], { color: secondaryText }]}
        >
          {label}
        </PrimaryText>
      ) : null}
      {mark && isFilled(value.value) ? (
        <View
          style={[styles.marked, isShort(value.value) && styles.whole, above && styles.markedAbove]}
        >
          <CardValue {...value} above={above} />
          <StatusMark mark={mark} />
        </View>
      ) : (
        <CardValue {...value} above={above} />
      )}
    </View>
  );
}

/** A count of 0 is something to show. */
const isFilled = (value: unknown) => Boolean(value) || value === 0;

const isText = (value: unknown): value is Value =>
  typeof value === 'string' || typeof value === 'number';

/** Its label then has the rest of the line. */
const isShort = (value: unknown) => isText(value) && String(value).length <= 12;

type ValueProps = Omit<LineProps, 'label' | 'stacked' | 'mark'> & { above: boolean };

function CardValue(props: ValueProps) {
  const { value, empty, title, figure, critical, copy, onPress, quiet, above } = props;
  const { buttonBackground, modalButton, titleText } = useThemeColors();
  const style = [
    styles.value,
    above && styles.valueBelow,
    title && isFilled(value) && [styles.title, { color: titleText }],
    isShort(value) && styles.whole,
    figure && [styles.figure, { color: titleText }],
    critical && [styles.critical, { color: modalButton }],
  ];
  if (!isFilled(value)) return <PrimaryText style={style}>{empty}</PrimaryText>;
  if (!isText(value)) return value;
  if (copy) return <SerialChip serial={value!} says={copy === true ? undefined : copy} />;
  if (!onPress) return <PrimaryText style={style}>{value}</PrimaryText>;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={[styles.pressable, isShort(value) && styles.whole]}
    >
      <PrimaryText style={[style, !quiet && { color: buttonBackground }]}>{value}</PrimaryText>
    </Pressable>
  );
}

type ChipProps = {
  serial: string | number;
  says?: string;
  /** Copies it in another way. */
  onPress?: () => void;
};

/** A serial number or family code; a press copies it and says so. */
export function SerialChip({ serial, says, onPress }: ChipProps) {
  const { borderColor, titleText } = useThemeColors();
  return (
    <Pressable
      role="button"
      aria-label={`Copy ${serial}`}
      onPress={onPress ?? (() => copySerial(serial, says))}
      style={styles.aroundChip}
    >
      <View style={[styles.chip, { backgroundColor: borderColor, borderColor }]}>
        <PrimaryText selectable style={[styles.serial, { color: titleText }]}>
          {serial}
        </PrimaryText>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    gap: 12,
  },
  stacked: { alignItems: 'flex-start', gap: 4 },
  label: { flexShrink: 0, maxWidth: '45%', fontFamily: 'Manrope-Regular' },
  long: { flexShrink: 1, maxWidth: '100%' },
  // Without a least width a browser lets a long e-mail address run out of the card.
  value: { flexShrink: 1, minWidth: 0, textAlign: 'right' },
  valueBelow: { textAlign: 'left' },
  title: { fontFamily: 'Manrope-SemiBold', fontSize: 18 },
  whole: { flexShrink: 0 },
  figure: { fontFamily: 'Manrope-SemiBold' },
  critical: { fontFamily: 'Manrope-SemiBold' },
  // The text comes first, so that it shares the label's baseline.
  marked: { flexShrink: 1, flexDirection: 'row-reverse', alignItems: 'center', gap: 8 },
  markedAbove: { alignSelf: 'flex-start' },
  pressable: { flexShrink: 1, minWidth: 0, ...touchArea(22) },
  aroundChip: touchArea(32),
  chip: { borderWidth: 1, borderRadius: 8, paddingHorizontal: 8, paddingVertical: 4 },
  serial: { fontFamily: 'Manrope-SemiBold' },
});
