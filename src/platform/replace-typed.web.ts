import type { TextInputChangeEvent } from 'react-native';

/**
 * Puts a text of the same length in place of the typed one. React would leave the cursor at its end, and
 * what is typed next would land there.
 */
export function replaceTyped({ target }: TextInputChangeEvent, text: string) {
  const field = target as unknown as HTMLInputElement;
  if (field.value === text) return;
  const { selectionStart, selectionEnd } = field;
  field.value = text;
  // A field for e-mail addresses tells of no cursor.
  if (selectionStart !== null) field.setSelectionRange(selectionStart, selectionEnd);
}
