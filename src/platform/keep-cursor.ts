import type { TextInputChangeEvent } from 'react-native';

/** On phones the cursor stays where it is when a field's text is changed. */
export const keepCursor = (_event: TextInputChangeEvent) => () => {};
