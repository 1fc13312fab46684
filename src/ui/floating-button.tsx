import { useLayoutEffect } from 'react';
import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';
import { useSettled } from '@/common/use-settled';

import { AnyIcon, type IconLike } from './icons/any-icon';
import { useBottomBarRef } from './layers/bottom-bar';
import { shieldTouch } from './shield';
import { PrimaryText } from './text';

type Props = {
  title: string;
  icon: IconLike;
  onPress: () => void;
  /** A round button with the icon only; the title is its name for screen readers. */
  iconOnly?: boolean;
  /** Less striking than the page's main action, and with the icon after the title. */
  quiet?: boolean;
  /** Slid out of view, but still mounted. */
  away?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A button that floats over scrolling content. `PagedList` takes it as `floating`. */
export function FloatingButton(props: Props) {
  const { title, icon, onPress, iconOnly, quiet, away = false, style } = props;
  const colors = useThemeColors();
  const color = quiet ? colors.primaryText : colors.buttonText;
  const backgroundColor = quiet ? colors.reportBanner : colors.buttonBackground;
  // Toasts keep above a wide main button that is away, too: if a load fails, both appear at once.
  const place = useBottomBarRef(iconOnly ? !away : !quiet);
  useLayoutEffect(shieldTouch, [title]);
  // While the button is still faint, a tap is meant for what lies below.
  const takesTaps = useSettled(away, away, SLIDE_MS / 2) && !away;
  const moved = { opacity: away ? 0 : 1, transform: [{ translateY: away ? 50 : 0 }] };
  return (
    <View
      ref={place}
      collapsable={false}
      style={[style, { pointerEvents: takesTaps ? 'auto' : 'none' }]}
    >
      <Animated.View style={[sliding.button, moved]}>
        <Pressable
          role="button"
          aria-label={title}
          aria-hidden={away}
          // Not `disabled`: in browsers the icon of a disabled button takes the taps on what lies below.
          tabIndex={away ? -1 : 0}
          onPress={onPress}
          style={({ pressed }) => [
            styles.button,
            iconOnly ? styles.round : styles.pill,
            quiet && styles.quiet,
            { backgroundColor },
            pressed && styles.pressed,
          ]}
        >
          <AnyIcon icon={icon} size={iconOnly ? 28 : 22} color={color} />
          {!iconOnly && <PrimaryText style={[styles.title, { color }]}>{title}</PrimaryText>}
        </Pressable>
      </Animated.View>
    </View>
  );
}

const SLIDE_MS = 300;

const sliding = css.create({
  button: { transitionProperty: ['opacity', 'transform'], transitionDuration: SLIDE_MS },
});

const styles = StyleSheet.create({
  button: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.3)',
  },
  round: { width: 56, height: 56, borderRadius: 28 },
  pill: { minHeight: 48, borderRadius: 24, paddingHorizontal: 20, paddingVertical: 6 },
  quiet: { flexDirection: 'row-reverse' },
  title: { flexShrink: 1, fontFamily: 'Manrope-SemiBold', fontSize: 18 },
  pressed: { opacity: 0.8 },
});
