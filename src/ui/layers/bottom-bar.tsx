import { View, type ViewProps } from 'react-native';

import { useRegisteredRef } from '../use-registered-ref';
import { useIsScreenFocused } from '@/common/use-is-screen-focused';

const bars = new Set<View>();

/**
 * The `ref` of something that stays in view at the foot of a screen or a layer: toasts appear above
 * it. On a screen that isn't in front it doesn't count, though it still has a layout there.
 */
export function useBottomBarRef(stays = true) {
  const inFront = useIsScreenFocused();
  return useRegisteredRef(bars, stays && inFront);
}

/** Buttons that stay in view at the foot of a screen or a layer. */
export const BottomBar = (props: ViewProps) => (
  <View collapsable={false} {...props} ref={useBottomBarRef()} />
);

const placeOf = (view: View) =>
  new Promise<{ top: number; bottom: number }>((resolve) =>
    view.measureInWindow((_left, top, _width, height) => resolve({ top, bottom: top + height })),
  );

/** How much height such bars take up at the foot of an area. */
export async function heightOfBars(area: View) {
  const { top, bottom } = await placeOf(area);
  const middle = (top + bottom) / 2;
  const places = await Promise.all([...bars].map(placeOf));
  const tops = places
    .filter((bar) => bar.bottom > bar.top && bar.top > middle && bar.top < bottom)
    .map((bar) => bottom - bar.top);
  return Math.max(0, ...tops);
}
