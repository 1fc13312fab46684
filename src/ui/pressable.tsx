import {
  Pressable as PlatformPressable,
  StyleSheet,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { pressedByBlank } from '@/platform/press-keys';

type Props = Omit<PressableProps, 'style'> & { style?: StyleProp<ViewStyle> };

const TICKED = ['checkbox', 'radio', 'switch', 'tab'];

/** What can be pressed, whatever it looks like: under the finger it is dimmed. */
export const Pressable = ({ style, ...rest }: Props) => (
  <PlatformPressable
    {...(TICKED.includes(rest.role ?? '') && pressedByBlank)}
    {...rest}
    style={({ pressed }) => [style, pressed && styles.pressed]}
  />
);

/**
 * Enlarges the touch target of a link that stands in it. That link keeps its own `onPress`, because
 * screen readers and the keyboard focus only find that: a button around other buttons would hide
 * them.
 */
export const TouchOnly = (props: Props) => (
  <Pressable
    accessible={false}
    tabIndex={-1}
    // A delay, or it would flash as pressed whenever a scroll starts on it.
    unstable_pressDelay={100}
    {...props}
  />
);

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });
