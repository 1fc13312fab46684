import type { TextStyle } from 'react-native';

/** Phones report a text's height (`onContentSizeChange`), and the field follows it. */
export const fieldSizing: TextStyle | null = null;
