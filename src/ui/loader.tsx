import Animated from 'react-native-reanimated';

import { AppImages } from './icons/images';

type Props = { size?: number; color: string };

const turn = { to: { transform: [{ rotate: '360deg' }] } };

/** The spinner that replaces a caption while a request runs. */
export function Loader({ size = 25, color }: Props) {
  return (
    <Animated.Image
      aria-hidden
      source={AppImages.loader}
      tintColor={color}
      style={{
        width: size,
        height: size,
        animationName: turn,
        animationDuration: 1500,
        animationIterationCount: 'infinite',
        animationTimingFunction: 'linear',
      }}
    />
  );
}
