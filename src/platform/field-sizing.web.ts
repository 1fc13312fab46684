import type { TextStyle } from 'react-native';

/**
 * Makes a field of several lines as high as its text. A browser that doesn't know it only tells when
 * the text needs more room, never when it needs less.
 */
export const fieldSizing = CSS.supports('field-sizing', 'content')
  ? ({ fieldSizing: 'content' } as TextStyle)
  : null;
