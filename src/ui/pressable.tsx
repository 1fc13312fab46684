import {
  Pressable as PlatformPressable,
  StyleSheet,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { pressedBySpace } from '@/platform/press-keys';

type Props = Omit<PressableProps, 'style'> & { style?: StyleProp<ViewStyle> };

const TICKED = ['checkbox', 'radio', 'switch', 'tab'];

/** The base of most controls that can be pressed. It is dimmed under the finger. */
export function Pressable({ disabled, style, ...rest }: Props) {
  const ticked = TICKED.includes(rest.role ?? '');
  return (
    <PlatformPressable
      {...(ticked && pressedBySpace)}
      {...rest}
      // Android leaves a view disabled until it is told `false` (`BaseViewManager.setViewState`).
      disabled={disabled ?? false}
      style={({ pressed }) => [
        ticked ? styles.ticked : styles.button,
        style,
        pressed && styles.pressed,
      ]}
    />
  );
}

/**
 * Enlarges the touch target of a control in it or beside it, which keeps its own `onPress`: screen
 * readers and the keyboard must find that one, as a button around other buttons would hide them.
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

const styles = StyleSheet.create({
  pressed: { opacity: 0.6 },
  // A mouse that moves a little would select text, which ends the press. Browsers prevent that in
  // buttons by themselves, unless a sheet around the button makes its text selectable.
  ticked: { userSelect: 'none' } as ViewStyle,
  button: { userSelect: 'auto' } as ViewStyle,
});
