// In browsers this stands for `react-native-screens` (see metro.config.js).
import { Animated, View, type ViewProps, type ViewStyle } from 'react-native';

type Props = ViewProps & {
  /** 0 while another screen covers this one. */
  activityState: number;
};

/**
 * It keeps its layout and scroll position, but isn't rendered, read by screen readers or focusable.
 */
const covered = { contentVisibility: 'hidden' } as ViewStyle;

const InPlace = ({ activityState, style, ...props }: Props) => (
  <View {...props} style={[style, activityState === 0 && covered]} />
);

/** The navigators tell the state as a value that follows their transitions. */
export const Screen = Animated.createAnimatedComponent(InPlace);
export const ScreenContainer = View;
export const screensEnabled = () => true;
