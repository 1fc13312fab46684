import { useRef, useState } from 'react';
import type { TextInputChangeEvent, TextInputProps } from 'react-native';

type Typing = Pick<TextInputProps, 'value' | 'maxLength' | 'onChange' | 'onChangeText'> & {
  /** What the field keeps of the typed text. */
  clean?: (text: string) => string;
  /** Its keyboard may compose words (IME). */
  composes: boolean;
};

/**
 * Lets a field keep something else than what is typed, such as capitals. The form gets it at once,
 * but the field shows it only on blur: a text that changes during composition (IME) is written
 * twice, "KKOKOL" for "kokol" (Android's `ReactEditText.manageSpans` removes the span that marks
 * it). `autoCorrect={false}` doesn't help: many keyboards compose all the same.
 */
export function useTypedText(typing: Typing) {
  const { value, maxLength, onChange, onChangeText, clean, composes } = typing;
  const [draft, setDraft] = useState<{ typed: string; kept: string } | null>(null);
  /** Only browsers have `isComposing`. */
  const composing = useRef(true);
  return {
    // A form that was emptied or filled meanwhile counts.
    value: draft && draft.kept === value ? draft.typed : value,
    // The platform would cut a pasted "1234 5678 9012" before its blanks are gone.
    maxLength: clean ? undefined : maxLength,
    onChange: (event: TextInputChangeEvent) => {
      composing.current = (event.nativeEvent as { isComposing?: boolean }).isComposing ?? true;
      onChange?.(event);
    },
    onChangeText: (typed: string) => {
      const cleaned = clean ? clean(typed) : typed;
      const kept = cleaned.slice(0, maxLength);
      const isOwn = kept !== typed && kept === cleaned;
      setDraft(composes && composing.current && isOwn ? { typed, kept } : null);
      onChangeText?.(kept);
    },
    leave: () => setDraft(null),
  };
}
