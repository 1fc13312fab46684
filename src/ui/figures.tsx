import { StyleSheet, View } from 'react-native';
import Animated, { FadeInRight } from 'react-native-reanimated';

import { formatNumber } from '@/common/numbers';
import { useThemeColors } from '@/common/theme';

import { AppImages } from './icons/images';
import { SVG } from './icons/svg-icon';
import { Pressable } from './pressable';
import { SkeletonCards } from './skeleton';
import { PrimaryText } from './text';

export type Figure = {
  label: string;
  /** A count gets separators, as in "12,345"; a text such as "62.5%" stays as it is. */
  value: number | string | null | undefined;
  /** Opens what the figure counts. A 0 can't be pressed, as there is nothing to open. */
  onPress?: () => void;
  /** For figures that filter a list: whether this one is applied. Then a 0 can be pressed too. */
  chosen?: boolean;
};

type Props = {
  figures: readonly Figure[];
  /** Shows an arrow on every figure, even on one that opens nothing. */
  arrows?: boolean;
  /** How many stand side by side. */
  columns?: number;
  loading?: boolean;
};

/** A few counts in a grid. The ones in the last row share its whole width. */
export function Figures({ figures, arrows, columns = 2, loading = false }: Props) {
  if (loading)
    return <SkeletonCards count={figures.length} height={HEIGHT} columns={columns} gap={GAP} />;
  return (
    <View style={styles.grid}>
      {figures.map((figure, index) => (
        <Animated.View
          key={figure.label}
          entering={FadeInRight.duration(300).delay(index * 10)}
          // Wide enough that one more doesn't fit in the row.
          style={[styles.place, { flexBasis: `${80 / columns}%` }]}
        >
          <Tile {...figure} arrow={arrows || Boolean(figure.onPress)} />
        </Animated.View>
      ))}
    </View>
  );
}

function Tile({ label, value, onPress, chosen, arrow }: Figure & { arrow: boolean }) {
  const colors = useThemeColors();
  const isChoice = chosen !== undefined;
  const isZero = !value || Number(value) === 0;
  const text = formatNumber(value) || '0';
  const content = (
    <>
      <PrimaryText numberOfLines={2} style={styles.label}>
        {label}
      </PrimaryText>
      <View style={styles.line}>
        <PrimaryText style={[styles.value, { color: colors.titleText }]}>{text}</PrimaryText>
        {arrow && (
          <SVG
            d={AppImages.ArrowUpRight}
            width={20}
            height={20}
            color={isZero ? colors.disabledButton : colors.primaryText}
          />
        )}
      </View>
    </>
  );
  const { reportBanner, titleText } = colors;
  const borderColor = chosen ? titleText : reportBanner;
  const style = [styles.tile, { backgroundColor: reportBanner, borderColor }];
  if (!onPress) return <View style={style}>{content}</View>;
  return (
    <Pressable
      role={isChoice ? 'radio' : 'button'}
      aria-checked={chosen}
      aria-label={`${label} ${text}`}
      disabled={isZero && !isChoice}
      onPress={onPress}
      style={style}
    >
      {content}
    </Pressable>
  );
}

const HEIGHT = 72;
const GAP = 10;

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
  place: { flexGrow: 1 },
  tile: {
    flexGrow: 1,
    minHeight: HEIGHT,
    justifyContent: 'space-between',
    borderWidth: 1,
    borderRadius: 10,
    paddingHorizontal: 11,
    paddingVertical: 9,
    gap: 4,
  },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  label: { fontSize: 14 },
  value: { flexShrink: 1, fontSize: 18, fontFamily: 'Manrope-SemiBold' },
});
