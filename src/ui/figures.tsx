import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { FadeInRight } from 'react-native-reanimated';

import { formatNumber } from '@/common/numbers';
import { useThemeColors } from '@/common/theme';

import { AppImages } from './icons/images';
import { SVG } from './icons/svg-icon';
import { SkeletonCards } from './skeleton';
import { PrimaryText } from './text';

export type Figure = {
  label: string;
  /** A count is grouped; a text such as "62.5%" stays as it is. */
  value: number | string | null | undefined;
  /** Opens what is behind the figure; there is nothing behind a 0. */
  onPress?: () => void;
};

type Props = {
  figures: readonly Figure[];
  /** On all of them, also where nothing opens. */
  arrows?: boolean;
  /** Shapes stand in for them. */
  loading?: boolean;
};

/** A few counts at a glance, two in a row; an odd last one takes the whole row. */
export function Figures({ figures, arrows, loading = false }: Props) {
  if (loading)
    return <SkeletonCards count={figures.length} height={HEIGHT} columns={2} gap={GAP} />;
  return (
    <View style={styles.grid}>
      {figures.map((figure, index) => (
        <Animated.View
          key={figure.label}
          entering={FadeInRight.duration(300).delay(index * 10)}
          style={styles.place}
        >
          <Tile {...figure} arrow={arrows || Boolean(figure.onPress)} />
        </Animated.View>
      ))}
    </View>
  );
}

function Tile({ label, value, onPress, arrow }: Figure & { arrow: boolean }) {
  const colors = useThemeColors();
  const isZero = !value || Number(value) === 0;
  const text = formatNumber(value) || '0';
  const content = (
    <>
      <PrimaryText numberOfLines={2} style={[styles.label, { color: colors.secondaryText }]}>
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
  const style = [styles.tile, { backgroundColor: colors.reportBanner }];
  if (!onPress) return <View style={style}>{content}</View>;
  return (
    <Pressable
      role="button"
      aria-label={`${label} ${text}`}
      disabled={isZero}
      onPress={onPress}
      style={({ pressed }) => [style, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  );
}

const HEIGHT = 72;
const GAP = 10;

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
  // More than a third, so that only two fit in a row.
  place: { flexGrow: 1, flexBasis: '40%' },
  tile: {
    flexGrow: 1,
    minHeight: HEIGHT,
    justifyContent: 'space-between',
    borderRadius: 10,
    paddingHorizontal: 12,
    paddingVertical: 10,
    gap: 4,
  },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  label: { fontSize: 14 },
  value: { flexShrink: 1, fontSize: 18, fontFamily: 'Manrope-SemiBold' },
  pressed: { opacity: 0.7 },
});
