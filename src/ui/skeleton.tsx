import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View, type DimensionValue } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';

/** How many cards, and the widths of the bars in each of their lines, in percent. */
const layouts = {
  wishlist: { cards: 15, lines: [[90]] },
  card: {
    cards: 5,
    lines: [[30], [18, 50], [25, 35], [20, 55], [23, 25], [27, 50]],
  },
  manageuser: { cards: 5, lines: [[70], [78, 18], [75, 25], [15]] },
};

type Props = { type: keyof typeof layouts; cards?: number };

/** Shapes in the place of content that is still loading. */
export function SkeletonLoader({ type, cards }: Props) {
  const { borderColor } = useThemeColors();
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

function Bar({ width }: { width: DimensionValue }) {
  const { secondaryBackground: backgroundColor } = useThemeColors();
  return (
    <View style={[styles.bar, { width, backgroundColor }]}>
      <ShineOverlay />
    </View>
  );
}

const sweep = {
  from: { transform: [{ translateX: '-100%' as const }] },
  to: { transform: [{ translateX: '100%' as const }] },
};

const pulse = { from: { opacity: 0.35 }, '50%': { opacity: 1 }, to: { opacity: 0.35 } };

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
  bar: { height: 20, borderRadius: 4, overflow: 'hidden' },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  block: { borderRadius: 12, opacity: 0.35 },
});
