import { useRef, useState } from 'react';
import type { TextInputChangeEvent, TextInputProps } from 'react-native';

import { refuseSigns } from '@/common/toast';
import { replaceTyped } from '@/platform/replace-typed';

type Typing = Pick<
  TextInputProps,
  'value' | 'maxLength' | 'multiline' | 'secureTextEntry' | 'onChange' | 'onChangeText'
> & {
  /** What the field keeps of the typed text. */
  clean?: (text: string) => string;
  /** Whether it takes what is kept; otherwise it stays as it was, and the user reads why. */
  accepts?: (text: string, before: string) => boolean;
  /** Its keyboard may compose words (IME). */
  composes: boolean;
};

/** Bengali, Hindi and the other scripts of India, on which a phone's keyboard may stand. */
const INDIAN_LETTERS = /[\u0900-\u0DFF]/;

/**
 * The tab between two cells of a copied table, and the fixed blank (NBSP) of a document: in a text of
 * one line they are blanks.
 */
const OTHER_BLANKS = /[^\S ]/g;

/**
 * Lets a field keep something else than what is typed, such as capitals. The form gets it at once,
 * but the field shows it only on blur: a text that changes during composition (IME) is written
 * twice, "KKOKOL" for "kokol" (Android's `ReactEditText.manageSpans` removes the span that marks
 * it). `autoCorrect={false}` doesn't help: many keyboards compose all the same.
 *
 * Words of another script go at once: shown until blur, a name would seem to be filled in. But of
 * "12ক" the field keeps the digits, which the keyboard may be composing together with the letter.
 */
export function useTypedText(typing: Typing) {
  const { value, maxLength, multiline, secureTextEntry, onChange, onChangeText } = typing;
  const { clean, accepts, composes } = typing;
  // A password keeps its signs, also while it is shown.
  const isPlain = !multiline && secureTextEntry === undefined;
  const plainOf = (typed: string) => (isPlain ? typed.replace(OTHER_BLANKS, ' ') : typed);
  const before = value ?? '';
  /** As it was stored. */
  const isTooLong = maxLength !== undefined && before.length > maxLength;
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
      if (!composing.current) replaceTyped(event, plainOf(event.nativeEvent.text));
      onChange?.(event);
    },
    onChangeText: (typed: string) => {
      const plain = plainOf(typed);
      const cleaned = clean ? clean(plain) : plain;
      // Cut now, it would lose its end without a word. It only takes no more.
      if (isTooLong && cleaned.length > before.length) return setDraft(null);
      const kept = isTooLong ? cleaned : cleaned.slice(0, maxLength);
      if (accepts && !accepts(kept, before)) {
        setDraft(null);
        refuseSigns();
        return;
      }
      const isOwn = kept !== typed && kept === cleaned;
      const [start] = plain.split(INDIAN_LETTERS);
      const isRefused = start !== plain && !INDIAN_LETTERS.test(cleaned);
      if (isRefused) refuseSigns();
      // Nothing that is kept belongs to the same word, or follows.
      const goes =
        isRefused && /(^|\s)$/.test(start) && clean!(start).trimEnd() === cleaned.trimEnd();
      setDraft(composes && composing.current && isOwn && !goes ? { typed, kept } : null);
      onChangeText?.(kept);
    },
    leave: () => setDraft(null),
  };
}
