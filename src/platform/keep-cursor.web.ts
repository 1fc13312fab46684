import type { TextInputChangeEvent } from 'react-native';

/**
 * React leaves the cursor at the end of a text that it changes, and what is typed next would land there.
 * The answer, called after each render, puts it back before what it stood before. A field for e-mail
 * addresses tells of no cursor, and its text had better stay as it is typed.
 */
export function keepCursor({ target }: TextInputChangeEvent) {
  const field = target as unknown as HTMLInputElement;
  const { selectionEnd } = field;
  if (selectionEnd === null) return;
  let text = field.value;
  const behind = text.length - selectionEnd;
  return () => {
    if (field.value === text) return;
    text = field.value;
    const place = Math.max(0, text.length - behind);
    field.setSelectionRange(place, place);
  };
}
