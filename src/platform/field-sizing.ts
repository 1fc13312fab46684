import type { TextStyle } from 'react-native';

/** Phones measure a text that grows by themselves. */
export const fieldSizing: TextStyle | null = {};
