import type { TextInputChangeEvent } from 'react-native';

/** Phones keep the cursor by themselves, but any of their keyboards may be composing a word. */
export const keepCursor = (_event: TextInputChangeEvent): (() => void) | undefined => undefined;
