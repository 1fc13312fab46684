import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import { Circle, Line, Path, Svg } from 'react-native-svg';

import { useThemeColors } from '@/common/theme';

import type { TimelineStep } from './renewal';

/** How far the timeline has lit up: past the step, at it, or not there yet. */
export type Reach = 'complete' | 'current' | 'ahead';

const SIZE = 22;

type Props = { outcome: TimelineStep['outcome']; reach: Reach };

const names = { passed: 'Passed', failed: 'Failed', rejected: 'Rejected' };

/** The mark of a step: a check that is drawn, or a ring that closes. */
export const StatusIcon = ({ outcome, reach }: Props) => (
  <View accessible role="img" aria-label={names[outcome]} style={styles.icon}>
    {outcome === 'passed' ? <Check reach={reach} /> : <Ring reach={reach} />}
  </View>
);

const AnimatedPath = Animated.createAnimatedComponent(Path);
const AnimatedCircle = Animated.createAnimatedComponent(Circle);

const CHECK_LENGTH = 36;

const checks = {
  ahead: { disc: { opacity: 0, transform: [{ scale: 0.96 }] }, drawn: 0 },
  current: { disc: { opacity: 0.9, transform: [{ scale: 0.96 }] }, drawn: 0.7 },
  complete: { disc: { opacity: 1, transform: [{ scale: 1 }] }, drawn: 1 },
};

function Check({ reach }: { reach: Reach }) {
  const { buttonBackground, primaryBackground } = useThemeColors();
  const { disc, drawn } = checks[reach];
  return (
    <Animated.View
      style={[styles.disc, animated.moving, disc, { backgroundColor: buttonBackground }]}
    >
      <Svg width={0.7 * SIZE} height={0.7 * SIZE} viewBox="0 0 24 24" fill="none">
        <AnimatedPath
          d="M4 12.5 L9.2 17 L20 6"
          stroke={primaryBackground}
          strokeWidth={2}
          strokeLinecap="round"
          strokeLinejoin="round"
          strokeDasharray={[CHECK_LENGTH]}
          animatedProps={{
            strokeDashoffset: (1 - drawn) * CHECK_LENGTH,
            transitionProperty: 'strokeDashoffset',
            transitionDuration: 320,
          }}
        />
      </Svg>
    </Animated.View>
  );
}

const RADIUS = 8;
const ROUND = 2 * Math.PI * RADIUS;
/** The ring is drawn on a larger canvas than it has on screen. */
const CANVAS = 1.6 * SIZE;

const swing = { from: { strokeDashoffset: ROUND }, to: { strokeDashoffset: 0 } };

const rings = {
  ahead: { strokeDashoffset: ROUND },
  /** The ring closes and opens as long as its step is the current one. */
  current: {
    strokeDashoffset: 0,
    animationName: swing,
    animationDuration: 600,
    animationIterationCount: 'infinite',
    animationDirection: 'alternate',
  },
  complete: { strokeDashoffset: 0 },
} as const;

function Ring({ reach }: { reach: Reach }) {
  const { modalButton } = useThemeColors();
  return (
    <View style={styles.ring}>
      <View style={styles.overRing}>
        <Svg width={SIZE} height={SIZE} viewBox={`0 0 ${CANVAS} ${CANVAS}`} fill="none">
          <AnimatedCircle
            cx={CANVAS / 2}
            cy={CANVAS / 2}
            r={RADIUS}
            stroke={modalButton}
            strokeWidth={4.8}
            strokeLinecap="round"
            strokeDasharray={[ROUND]}
            animatedProps={rings[reach]}
          />
        </Svg>
      </View>
    </View>
  );
}

const HEIGHT = 42;

/** The line to the next step. Its colour grows from the top. */
export function DashedConnector({ drawn }: { drawn: boolean }) {
  const { reportBanner, buttonBackground } = useThemeColors();
  return (
    <View aria-hidden style={styles.connector}>
      <Dashes color={reportBanner} />
      <Animated.View style={[styles.drawn, animated.growing, { height: drawn ? HEIGHT : 0 }]}>
        <Dashes color={buttonBackground} />
      </Animated.View>
    </View>
  );
}

const Dashes = ({ color }: { color: string }) => (
  <Svg width={4} height={HEIGHT}>
    <Line
      x1={2}
      y1={1}
      x2={2}
      y2={HEIGHT - 1}
      stroke={color}
      strokeWidth={2}
      strokeLinecap="round"
      strokeDasharray={[6, 6]}
    />
  </Svg>
);

const animated = css.create({
  moving: { transitionProperty: ['opacity', 'transform'], transitionDuration: 320 },
  growing: { transitionProperty: 'height', transitionDuration: 320 },
});

const round = { width: SIZE, height: SIZE, borderRadius: SIZE / 2 };

const styles = StyleSheet.create({
  icon: round,
  disc: { ...round, alignItems: 'center', justifyContent: 'center' },
  ring: { ...round, borderWidth: 4, borderColor: 'rgba(125, 60, 255, 0.12)' },
  overRing: { position: 'absolute', top: -4, left: -4 },
  connector: { width: 4, height: HEIGHT },
  drawn: { position: 'absolute', top: 0, left: 0, overflow: 'hidden' },
});
