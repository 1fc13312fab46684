import type { Ref } from 'react';
import type { View } from 'react-native';

/** For the rows of a recycling list. A phone's screen reader goes by their place on the screen. */
export const useRowOrder = (
  ref: Ref<View> | undefined,
  _index: number,
  _keyAt: (index: number) => unknown,
) => ref;
