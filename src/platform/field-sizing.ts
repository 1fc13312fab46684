import type { TextStyle } from 'react-native';

/** Phones tell how high a text is, and the field is drawn so. */
export const fieldSizing: TextStyle | null = null;
