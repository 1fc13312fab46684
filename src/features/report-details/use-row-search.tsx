import { useState } from 'react';
import Animated, { css } from 'react-native-reanimated';

import type { HeaderIcon } from '@/ui/headers';
import { AppImages } from '@/ui/icons/images';
import { useLocalFilter } from '@/ui/use-local-filter';

/**
 * Filters the loaded rows by a text in any of the fields. It still filters while its box is hidden;
 * a badge on the icon shows that.
 */
export function useRowSearch<Row>(
  rows: Row[],
  fields: readonly (keyof Row & string)[] | undefined,
) {
  const [open, setOpen] = useState(false);
  const { box, shown } = useLocalFilter(rows, fields ?? [], {
    placeholder: 'Search in displayed result',
    autoFocus: true,
    contains: true,
  });
  if (!fields) return {};

  const icon: HeaderIcon = {
    label: 'Search',
    path: AppImages.MasterSearch,
    badge: shown && !open ? 1 : 0,
    onPress: () => setOpen(!open),
  };
  return { icon, box: open && <Animated.View style={sliding.in}>{box}</Animated.View>, shown };
}

const sliding = css.create({
  in: {
    animationName: {
      from: { opacity: 0, transform: [{ translateX: -300 }] },
      to: { opacity: 1, transform: [{ translateX: 0 }] },
    },
    animationDuration: 300,
  },
});
