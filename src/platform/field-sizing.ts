import type { TextStyle } from 'react-native';

/** Phones fit a field's height to its text by themselves. */
export const fieldSizing: TextStyle | null = {};
