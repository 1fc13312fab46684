import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { AnyIcon, type IconLike } from '@/ui/icons/any-icon';
import { Pressable, TouchOnly } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

import { CardActions, type CardAction } from './card-actions';
import { BODY_PADDING, CardRows, type CardRowsProps } from './card-rows';

export type { CardAction } from './card-actions';
export type { CardRow } from './card-rows';

/** A shaded bar over the lines. */
type CardBar = {
  title: string;
  /** Before the title, such as the pin of a pinned record. */
  lead?: IconLike;
  /** At the far end, such as the arrow of a bar that leads further down. */
  icon?: IconLike;
  /** Makes the whole bar a button. */
  onPress?: () => void;
  /** Tells screen readers what a press does, if the title doesn't. */
  label?: string;
};

type CardProps = CardRowsProps & {
  bar?: CardBar;
  /** Makes the whole card a touch target for its link, which keeps its own `onPress`. */
  onPress?: () => void;
  /** Above the lines, such as a box to tick. */
  top?: ReactNode;
  /** Between the lines and the buttons. */
  children?: ReactNode;
  actions?: CardAction[];
};

/** One record of a list: label and value line by line, its actions below. */
export function RecordCard({ bar, onPress, top, children, actions = [], ...rows }: CardProps) {
  return (
    <Box role="article" bar={bar} onPress={onPress} style={styles.card}>
      {top}
      <CardRows {...rows} />
      {children}
      <CardActions actions={actions} />
    </Box>
  );
}

type SectionProps = Partial<CardRowsProps> &
  Omit<CardBar, 'lead' | 'title'> & {
    /** Without a title there is no bar. */
    title?: string;
    children?: ReactNode;
  };

/** One block of a record that is shown in full; the bar alone while there is nothing in it. */
export function Section({ title, rows = [], empty, stacked, children, ...bar }: SectionProps) {
  return (
    <Box bar={title ? { title, ...bar } : undefined}>
      {rows.length > 0 && <CardRows rows={rows} empty={empty} stacked={stacked} />}
      {children}
    </Box>
  );
}

type BoxProps = {
  role?: 'article';
  bar?: CardBar;
  onPress?: () => void;
  style?: object;
  children: ReactNode;
};

function Box({ role, bar, onPress, style, children }: BoxProps) {
  const { borderColor } = useThemeColors();
  const box = { role, style: [styles.box, { borderColor }, style] };
  const content = (
    <>
      {bar && <TitleBar {...bar} />}
      {Children.toArray(children).length > 0 && (
        <View style={[styles.body, role && styles.roomy]}>{children}</View>
      )}
    </>
  );
  if (!onPress) return <View {...box}>{content}</View>;
  return (
    <TouchOnly {...box} onPress={onPress}>
      {content}
    </TouchOnly>
  );
}

function TitleBar({ title, lead, icon, onPress, label = title }: CardBar) {
  const { secondaryView, titleText, buttonBackground } = useThemeColors();
  // A bar that can be pressed shows this by its icon, or without one by its colour.
  const ink = onPress && !icon ? buttonBackground : titleText;
  const bar = (
    <>
      {lead && <AnyIcon icon={lead} size={20} color={titleText} />}
      <PrimaryText role={onPress ? undefined : 'heading'} style={[styles.title, { color: ink }]}>
        {title}
      </PrimaryText>
      {icon && <AnyIcon icon={icon} size={22} color={onPress ? buttonBackground : titleText} />}
    </>
  );
  const style = [styles.bar, { backgroundColor: secondaryView }];
  if (!onPress) return <View style={style}>{bar}</View>;
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={[style, styles.pressable]}>
      {bar}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  box: { borderWidth: 1, borderRadius: 8, overflow: 'hidden' },
  card: { marginBottom: 16 },
  body: { padding: BODY_PADDING, gap: 12 },
  roomy: { gap: 16 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  pressable: { minHeight: 44 },
  title: { flex: 1, fontFamily: 'Manrope-SemiBold' },
});
