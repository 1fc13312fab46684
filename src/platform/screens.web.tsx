// In browsers this replaces `react-native-screens` (see metro.config.js).
import { Animated, View, type ViewProps, type ViewStyle } from 'react-native';

type Props = ViewProps & {
  /** 0 while another screen covers this one. */
  activityState: number;
};

/** Covered screens keep layout and scroll position, but aren't drawn, focusable or read aloud. */
const covered = { contentVisibility: 'hidden' } as ViewStyle;

const InPlace = ({ activityState, style, ...props }: Props) => (
  <View {...props} style={[style, activityState === 0 && covered]} />
);

/** The navigators give `activityState` as an animated value, which follows their transitions. */
export const Screen = Animated.createAnimatedComponent(InPlace);
export const ScreenContainer = View;
export const screensEnabled = () => true;
