import type { TextStyle } from 'react-native';

/**
 * Auto-grow for multiline fields, in CSS. Without it a browser only reports when the text needs
 * more room, never when it needs less.
 */
export const fieldSizing = CSS.supports('field-sizing', 'content')
  ? ({ fieldSizing: 'content' } as TextStyle)
  : null;
