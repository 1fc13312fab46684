import type { TextInputChangeEvent } from 'react-native';

/**
 * React leaves the cursor at the end of a text that it changes, and what is typed next would land there.
 * The answer, called after each render, puts it back before what it stood before.
 */
export function keepCursor({ target }: TextInputChangeEvent) {
  const field = target as unknown as HTMLInputElement;
  const { selectionEnd } = field;
  let text = field.value;
  const behind = text.length - (selectionEnd ?? 0);
  return () => {
    // A field for e-mail addresses tells of no cursor.
    if (field.value === text || selectionEnd === null) return;
    text = field.value;
    const place = Math.max(0, text.length - behind);
    field.setSelectionRange(place, place);
  };
}
