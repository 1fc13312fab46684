import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { copySerial } from '@/common/device';
import { useThemeColors } from '@/common/theme';
import { Pressable, TouchOnly } from '@/ui/pressable';
import { touchArea } from '@/ui/touch-area';
import { PrimaryText } from '@/ui/text';

import { StatusMark, type Mark } from './status-mark';

export const BODY_PADDING = 12;

type Value = string | number | null | undefined;

/** One line of a card or of a section. */
export type CardRow = {
  /** Without a label the value has the line to itself. */
  label?: string;
  value: Value | ReactNode;
  /** Shown for an absent or empty value, in place of the card's own `empty`. */
  empty?: string;
  /** The line by which a worker recognizes the record, mostly the member's name. It stands out. */
  title?: boolean;
  /** A count, in bold. If it is a link, the whole line can be pressed. */
  figure?: boolean;
  /** In red, such as a refusal. */
  critical?: boolean;
  /** A round mark before the value. */
  mark?: Mark;
  /** A press copies the value and says so, in the words given here or the usual ones. */
  copy?: boolean | string;
  /** Makes the value a link. An absent value never is one. */
  onPress?: () => void;
  /** A link that doesn't stand out, such as a 0, which probably leads to an empty list. */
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
  const { secondaryText } = useThemeColors();
  const above = stacked || !label;
  const style = above ? styles.stacked : styles.line;
  const content = (
    <>
      {label ? (
        <PrimaryText style={[!above && styles.label, { color: secondaryText }]}>
          {label}
        </PrimaryText>
      ) : null}
      {mark && isFilled(value.value) ? (
        <View style={[styles.marked, above ? styles.markedAbove : styles.far]}>
          <CardValue {...value} above={above} />
          <StatusMark mark={mark} />
        </View>
      ) : (
        <CardValue {...value} above={above} />
      )}
    </>
  );
  if (!value.figure || !isLink(value)) return <View style={style}>{content}</View>;
  return (
    <TouchOnly onPress={value.onPress} style={[style, styles.linked]}>
      {content}
    </TouchOnly>
  );
}

/** A count of 0 is something to show. */
const isFilled = (value: unknown) => Boolean(value) || value === 0;

const isText = (value: unknown): value is Value =>
  typeof value === 'string' || typeof value === 'number';

const isLink = ({ value, copy, onPress }: CardRow) =>
  Boolean(onPress) && !copy && isFilled(value) && isText(value);

type ValueProps = Omit<LineProps, 'label' | 'stacked' | 'mark'> & { above: boolean };

function CardValue(props: ValueProps) {
  const { value, empty, title, figure, critical, copy, onPress, quiet, above } = props;
  const { buttonBackground, modalButton, titleText } = useThemeColors();
  const style = [
    styles.value,
    !above && [styles.far, styles.right],
    title && isFilled(value) && [styles.title, { color: titleText }],
    figure && [styles.figure, { color: titleText }],
    critical && [styles.critical, { color: modalButton }],
  ];
  if (!isFilled(value)) return <PrimaryText style={style}>{empty}</PrimaryText>;
  const content = copy ? (
    <SerialChip serial={value as string} says={copy === true ? undefined : copy} />
  ) : (
    value
  );
  if (isText(content) && !isLink(props)) return <PrimaryText style={style}>{content}</PrimaryText>;
  const button = isText(content) ? (
    <Pressable
      role="button"
      onPress={onPress}
      // For a figure, the whole line is a link.
      style={[styles.pressable, !figure && styles.short]}
    >
      <PrimaryText style={[style, !quiet && { color: buttonBackground }]}>{content}</PrimaryText>
    </Pressable>
  ) : (
    content
  );
  // Yoga first measures a line as if the padding of a link didn't move its text down: the line
  // would be too high until it is measured again. In a view of its own, the link's negative margin
  // makes up for this.
  return above ? button : <View style={styles.far}>{button}</View>;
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
  // A value that doesn't fit beside its label has the next line to itself.
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    columnGap: 12,
    rowGap: 2,
  },
  stacked: { alignItems: 'flex-start', gap: 4 },
  // As wide as its card, because a thumb easily misses a short figure.
  linked: { ...touchArea(22), marginHorizontal: -BODY_PADDING, paddingHorizontal: BODY_PADDING },
  label: { maxWidth: '100%', fontFamily: 'Manrope-Regular' },
  value: { flexShrink: 1, maxWidth: '100%' },
  far: { maxWidth: '100%', marginLeft: 'auto' },
  right: { textAlign: 'right' },
  title: { fontFamily: 'Manrope-SemiBold', fontSize: 18 },
  figure: { fontFamily: 'Manrope-SemiBold' },
  critical: { fontFamily: 'Manrope-SemiBold' },
  // The text comes first, so that it shares the label's baseline.
  marked: { maxWidth: '100%', flexDirection: 'row-reverse', alignItems: 'center', gap: 8 },
  markedAbove: { alignSelf: 'flex-start' },
  pressable: { maxWidth: '100%', ...touchArea(22) },
  short: { minWidth: 44 },
  aroundChip: touchArea(32),
  chip: { borderWidth: 1, borderRadius: 8, paddingHorizontal: 8, paddingVertical: 4 },
  serial: { fontFamily: 'Manrope-SemiBold' },
});
