import type { TextInputChangeEvent } from 'react-native';

/**
 * When React changes the text of a field, the cursor jumps to its end. The function that this
 * returns, called after each render, puts the cursor back, with as much text behind it as before.
 */
export function keepCursor({ target }: TextInputChangeEvent) {
  const field = target as unknown as HTMLInputElement;
  const { selectionEnd } = field;
  let text = field.value;
  const behind = text.length - (selectionEnd ?? 0);
  return () => {
    // A field for e-mail addresses doesn't tell where its cursor is.
    if (field.value === text || selectionEnd === null) return;
    text = field.value;
    const place = Math.max(0, text.length - behind);
    field.setSelectionRange(place, place);
  };
}
