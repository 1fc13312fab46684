import type { ComponentProps } from 'react';
import { Image, StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { Path, Svg } from 'react-native-svg';

import { useThemeColors } from '@/common/theme';

import { Badge } from '../badge';

export type DrawingProps = Omit<ComponentProps<typeof Svg>, 'color'>;

type PathProps = DrawingProps & { d?: string; color?: string };

/** One path in one colour. Without a `viewBox` it isn't scaled: a unit is a point. */
export function SVG({ d, color, style, ...drawing }: PathProps) {
  const { primaryText } = useThemeColors();
  return (
    <Svg
      aria-hidden
      width={22}
      height={22}
      fill="none"
      {...drawing}
      style={[styles.drawing, style]}
    >
      <Path d={d} fill={color || primaryText} />
    </Svg>
  );
}

type Props = {
  /** An image; it takes the place of `path`. */
  source?: ImageSourcePropType;
  path?: string;
  size?: number;
  color?: string;
  badgeCount?: number;
};

/** An image or a path of `AppImages`, with a count on its corner. */
export function CustomIcon(props: Props) {
  const { source, path, size = 22, color, badgeCount = 0 } = props;
  return (
    <View aria-hidden style={styles.icon}>
      {source ? (
        <Image
          source={source}
          tintColor={color}
          resizeMode="contain"
          style={{ width: size, height: size }}
        />
      ) : (
        <SVG d={path} width={size} height={size} color={color} />
      )}
      {badgeCount > 0 && <Badge small value={badgeCount} />}
    </View>
  );
}

const styles = StyleSheet.create({
  // Browsers would shrink it to make room for a long text beside it.
  drawing: { flexShrink: 0 },
  icon: { alignItems: 'center', justifyContent: 'center' },
});
