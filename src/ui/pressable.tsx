import {
  Pressable as PlatformPressable,
  StyleSheet,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

type Props = Omit<PressableProps, 'style'> & { style?: StyleProp<ViewStyle> };

/** What can be pressed, whatever it looks like: under the finger it is dimmed. */
export const Pressable = ({ style, ...rest }: Props) => (
  <PlatformPressable {...rest} style={({ pressed }) => [style, pressed && styles.pressed]} />
);

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });
