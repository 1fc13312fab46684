import { StyleSheet } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';
import { triggerHaptic } from '@/platform/haptics';

import { Pressable } from '../pressable';
import { touchArea } from '../touch-area';

type Props = {
  /** What it switches, for screen readers. */
  label: string;
  value: boolean;
  /** A controlled switch: it moves when `value` changes. */
  onChange: (value: boolean) => void;
  /** Can't be changed, or not by this user. */
  disabled?: boolean;
};

/** Turns something on or off, as a field of a form or as a write of its own. */
export function Switch({ label, value, onChange, disabled = false }: Props) {
  const colors = useThemeColors();
  const on = disabled ? colors.disabledButton : colors.buttonBackground;
  return (
    <Pressable
      role="switch"
      aria-label={label}
      aria-checked={value}
      disabled={disabled}
      onPress={() => {
        triggerHaptic();
        onChange(!value);
      }}
      style={touchArea(HEIGHT, WIDTH)}
    >
      <Animated.View
        style={[
          styles.track,
          animated.turning,
          // On a dark background, the track of a switch that is off is only visible by its border.
          {
            backgroundColor: value ? on : colors.secondaryView,
            borderColor: value ? 'transparent' : colors.secondaryText,
          },
        ]}
      >
        <Animated.View
          style={[
            styles.knob,
            animated.moving,
            { backgroundColor: colors.primaryBackground },
            { transform: [{ translateX: value ? WIDTH - HEIGHT : 0 }] },
          ]}
        />
      </Animated.View>
    </Pressable>
  );
}

const WIDTH = 60;
const HEIGHT = 34;
const GAP = 3;
const EDGE = 1;
const KNOB = HEIGHT - 2 * GAP;
const MOVE_MS = 200;

const animated = css.create({
  turning: { transitionProperty: 'backgroundColor', transitionDuration: MOVE_MS },
  moving: { transitionProperty: 'transform', transitionDuration: MOVE_MS },
});

const styles = StyleSheet.create({
  track: {
    width: WIDTH,
    height: HEIGHT,
    borderWidth: EDGE,
    borderRadius: HEIGHT / 2,
    padding: GAP - EDGE,
  },
  knob: {
    width: KNOB,
    height: KNOB,
    borderRadius: KNOB / 2,
    boxShadow: '0 2px 3px rgba(0, 0, 0, 0.25)',
  },
});
