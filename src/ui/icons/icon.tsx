import { Suspense } from 'react';
import { StyleSheet, View } from 'react-native';

import { iconSets } from './icon-sets';
import type { IconType } from './icon-type';

export type { IconType };

type Props = { name: string; size: number; color: string; type: IconType };

/**
 * A glyph of an icon font. Its box has a fixed size, so that the layout doesn't shift when the font
 * arrives.
 */
export function Icon({ name, size, color, type }: Props) {
  const lost = type === 'AntDesign' ? lostDrawings[name] : undefined;
  const Glyph = iconSets[lost ? 'Feather' : type] ?? iconSets.AntDesign;
  return (
    <View aria-hidden style={[styles.box, { minWidth: size, height: size }]}>
      <Suspense>
        <Glyph name={lost ?? name} size={size} color={color} />
      </Suspense>
    </View>
  );
}

/** The AntDesign font has dropped these icons or draws them filled; Feather has the old look. */
const lostDrawings: Record<string, string | undefined> = {
  calendar: 'calendar',
  closecircleo: 'x-circle',
  search: 'search',
  search1: 'search',
};

const styles = StyleSheet.create({ box: { alignItems: 'center', justifyContent: 'center' } });
