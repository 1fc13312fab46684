import { useLayoutEffect } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { Badge } from '@/ui/badge';
import { AnyIcon, type IconLike } from '@/ui/icons/any-icon';
import { Loader } from '@/ui/loader';
import { Pressable } from '@/ui/pressable';
import { shieldTouch, shieldTouchLater } from '@/ui/shield';
import { PrimaryText } from '@/ui/text';

export type CardAction = {
  /** Read out by screen readers, and shown on the button unless it has a `caption`. */
  title: string;
  /** A shorter text for the button, where a card has no room for the whole title. */
  caption?: string;
  onPress: () => void;
  icon?: IconLike;
  iconOnly?: boolean;
  /** Filled rather than outlined: the main action, or a state already reached. */
  filled?: boolean;
  /** In red, for an action that removes something. */
  critical?: boolean;
  /** On the button's corner: a count above 0, or a check mark. */
  badge?: number | 'check';
  busy?: boolean;
  disabled?: boolean;
  /** False leaves the button out. */
  when?: boolean;
};

/** How many letters fit into half of a card. */
const LONGEST_OF_TWO = 18;

/** On a narrower screen, two captions with icons leave no room for a button beside them. */
const NARROW = 360;

/** The buttons of a record. They share the width; what doesn't fit goes to the next line. */
export function CardActions({ actions }: { actions: CardAction[] }) {
  const { width, fontScale } = useWindowDimensions();
  const shown = actions.filter(({ when }) => when !== false);
  if (!shown.length) return null;
  const captioned = shown.filter(({ iconOnly }) => !iconOnly);
  const captions = captioned.length;
  // On a narrow phone, equal widths would cut off the longer captions.
  const areLong =
    captions > 2 ||
    captioned.some(({ icon, title, caption = title }) => icon || caption.length > LONGEST_OF_TWO);
  const widthOf = ({ iconOnly }: CardAction) => {
    if (iconOnly) return captions ? styles.narrow : styles.icon;
    return areLong ? styles.own : styles.even;
  };
  const isCrowded =
    width < NARROW * fontScale &&
    captions > 1 &&
    captions < shown.length &&
    captioned.every(({ icon }) => icon);
  const iconOf = ({ icon, iconOnly }: CardAction) => (iconOnly || !isCrowded ? icon : undefined);
  return (
    <View style={styles.actions}>
      {shown.map((action) => (
        <CardButton key={action.title} {...action} icon={iconOf(action)} width={widthOf(action)} />
      ))}
    </View>
  );
}

type ButtonProps = CardAction & { width: object };

function CardButton(props: ButtonProps) {
  const { title, caption = title, onPress, icon, iconOnly, width } = props;
  const { filled, critical, badge, busy, disabled } = props;
  const colors = useThemeColors();
  const tone = critical ? colors.modalButton : colors.buttonBackground;
  const solid = filled || critical;
  const ink = disabled ? colors.secondaryText : solid ? colors.buttonText : tone;
  // The response may replace the button by its opposite, such as "Pin" by "Unpin".
  useLayoutEffect(() => (busy ? shieldTouchLater() : undefined), [busy]);
  function press() {
    // The record may disappear at once, and a second tap would remove the next one, too.
    if (critical) shieldTouch();
    onPress();
  }
  return (
    <Pressable
      role="button"
      aria-label={title}
      aria-busy={busy}
      disabled={disabled}
      // Not `disabled` while busy: the button would lose the keyboard focus.
      onPress={busy ? undefined : press}
      style={[
        styles.button,
        width,
        { borderColor: disabled ? 'transparent' : tone },
        solid && { backgroundColor: tone },
        disabled && { backgroundColor: colors.disabledButton },
      ]}
    >
      {/* The hidden caption keeps the button's width under the spinner, to avoid a layout shift. */}
      <View style={[styles.caption, busy && styles.hidden]}>
        {icon && <AnyIcon icon={icon} size={20} color={ink} />}
        {!iconOnly && <PrimaryText style={[styles.text, { color: ink }]}>{caption}</PrimaryText>}
      </View>
      {busy && (
        <View style={styles.loader}>
          <Loader size={20} color={ink} />
        </View>
      )}
      {badge && !busy ? <Badge value={badge} /> : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  button: {
    minHeight: 44,
    borderWidth: 1,
    borderRadius: 5,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
  },
  even: { flexGrow: 1, flexBasis: 0, minWidth: 64 },
  own: { flexGrow: 1 },
  icon: { flexGrow: 1, flexBasis: 0, minWidth: 48 },
  narrow: { width: 44 },
  caption: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  text: { flexShrink: 1, fontFamily: 'Manrope-SemiBold', textAlign: 'center' },
  hidden: { opacity: 0 },
  loader: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
