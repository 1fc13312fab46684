import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View, type DimensionValue } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';

/** A line of a card: the widths of the bars at its ends, in percent. */
type Line = [number] | [number, number];

const layouts: Record<string, { cards: number; lines: Line[] }> = {
  wishlist: { cards: 15, lines: [[90]] },
  card: {
    cards: 5,
    lines: [[30], [18, 50], [25, 35], [20, 55], [23, 25], [27, 50]],
  },
  manageuser: { cards: 5, lines: [[70], [78, 18], [75, 25], [15]] },
};

type Props = { type: 'list' | 'wishlist' | 'card' | 'manageuser'; cards?: number };

/** Shapes in the place of content that is still loading. */
export function SkeletonLoader({ type, cards }: Props) {
  const { borderColor } = useThemeColors();
  if (type === 'list') return <PeopleSkeleton />;
  const layout = layouts[type];
  return (
    <View aria-hidden>
      {Array.from({ length: cards ?? layout.cards }, (_, card) => (
        <View key={card} style={[styles.card, { borderColor }]}>
          {layout.lines.map((bars, line) => (
            <View key={line} style={styles.line}>
              {bars.map((width, bar) => (
                <Bar key={bar} width={`${width}%`} />
              ))}
            </View>
          ))}
        </View>
      ))}
    </View>
  );
}

const PeopleSkeleton = () => (
  <View aria-hidden>
    {Array.from({ length: 15 }, (_, row) => (
      <View key={row} style={styles.person}>
        <Bar width={50} height={50} round />
        <View style={styles.texts}>
          <Bar width="80%" />
          <Bar width="60%" />
        </View>
      </View>
    ))}
  </View>
);

type CardsProps = { count?: number; height?: number; columns?: number; gap?: number };

/** Pulsing blocks in the place of cards; each row of them starts a little after the one above. */
export function SkeletonCards({ count = 6, height = 280, columns = 1, gap = 12 }: CardsProps) {
  const { secondaryBackground: backgroundColor } = useThemeColors();
  return (
    <View aria-hidden style={[styles.grid, { margin: -gap / 2 }]}>
      {Array.from({ length: count }, (_, card) => (
        <View key={card} style={{ width: `${100 / columns}%`, padding: gap / 2 }}>
          <Animated.View
            style={[
              styles.block,
              animated.pulsing,
              { height, backgroundColor, animationDelay: Math.floor(card / columns) * 180 },
            ]}
          />
        </View>
      ))}
    </View>
  );
}

type BarProps = { width: DimensionValue; height?: number; round?: boolean };

function Bar({ width, height = 20, round }: BarProps) {
  const { secondaryBackground } = useThemeColors();
  const shape = { width, height, borderRadius: round ? height / 2 : 4 };
  return (
    <View style={[styles.bar, shape, { backgroundColor: secondaryBackground }]}>
      <ShineOverlay />
    </View>
  );
}

const sweep = {
  from: { transform: [{ translateX: '-100%' as const }] },
  to: { transform: [{ translateX: '100%' as const }] },
};

const pulse = { from: { opacity: 0.35 }, '50%': { opacity: 1 }, to: { opacity: 0.35 } };

/** The soft light that keeps crossing a shape. */
function ShineOverlay() {
  const { borderColor } = useThemeColors();
  return (
    <Animated.View style={[StyleSheet.absoluteFill, animated.sweeping]}>
      <LinearGradient
        colors={['transparent', borderColor, 'transparent']}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 0 }}
        style={styles.fill}
      />
    </Animated.View>
  );
}

const animated = css.create({
  sweeping: {
    animationName: sweep,
    animationDuration: 1500,
    animationIterationCount: 'infinite',
    animationTimingFunction: 'ease-in-out',
  },
  pulsing: {
    animationName: pulse,
    animationDuration: 900,
    animationIterationCount: 'infinite',
    animationTimingFunction: 'ease-in-out',
  },
});

const styles = StyleSheet.create({
  fill: { flex: 1 },
  card: { borderWidth: 1, borderRadius: 8, padding: 12, gap: 16, marginBottom: 16 },
  line: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' },
  person: { flexDirection: 'row', alignItems: 'center', gap: 15, marginBottom: 15 },
  texts: { flex: 1, gap: 10 },
  bar: { overflow: 'hidden' },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  block: { borderRadius: 12, opacity: 0.35 },
});
