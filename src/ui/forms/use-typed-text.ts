import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { TextInputChangeEvent, TextInputProps } from 'react-native';

import { fitting, latinDigits, plainSigns } from '@/common/input';
import { refuseSigns } from '@/common/toast';
import { keepCursor } from '@/platform/keep-cursor';
import { useDrawn } from '@/platform/use-drawn';

import { keyDrawn, keyTyped } from '../last-key';

type Typing = Pick<
  TextInputProps,
  'value' | 'maxLength' | 'multiline' | 'secureTextEntry' | 'onChange' | 'onChangeText'
> & {
  /** What the field keeps of the typed text. `before` is its former text. */
  clean?: (text: string, before?: string) => string;
  /** Whether the field takes this text; if not, it stays as it was, and a toast says why. */
  accepts?: (text: string, before: string) => boolean;
  /** Its keyboard has digits only, and composes no words (IME). */
  takesNumbers?: boolean;
};

/** Bengali, Hindi and the other scripts of India, to which a phone's keyboard may be set. */
const INDIAN_LETTERS = /[\u0900-\u0DFF]/;

/**
 * The tab between two cells of a copied table, and the non-breaking space of a document: a text of
 * one line gets plain spaces instead.
 */
const OTHER_BLANKS = /[^\S ]/g;

/** An iPhone's placeholder during dictation (U+FFFC): the dictated words replace it. */
const LISTENING = /\uFFFC/g;

/**
 * Lets a field keep something other than what is typed, such as capitals. The form gets it at once,
 * but the field shows it only on blur: a text that changes during composition (IME) is written
 * twice, "KKOKOL" for "kokol" (Android's `ReactEditText.manageSpans` removes the span that marks
 * it). `autoCorrect={false}` doesn't help: many keyboards compose all the same.
 *
 * For the same reason the field never shows a stale text. The form's text may come some renders
 * late, as in a layer; until then the field goes by what was typed.
 *
 * Words in another script go at once: if they stayed until blur, a name would seem to be filled in.
 * But "12ক" stays until blur: the keyboard may be composing the kept digits with the letter.
 */
export function useTypedText(typing: Typing) {
  const { value, maxLength, multiline, secureTextEntry, onChange, onChangeText } = typing;
  const { clean, accepts, takesNumbers } = typing;
  // A password stays exactly as it is typed, even while it is visible.
  const isPassword = secureTextEntry !== undefined;
  const [draft, setDraft] = useState<{ shown: string; kept: string } | null>(null);
  /** Whether the form has had time to take the draft, or to replace it. */
  const isTaken = useDrawn(draft);
  const isShown = draft && (!isTaken || draft.kept === value);
  /** The form's current or next text: several keystrokes may come before it renders. */
  const latest = useRef('');
  /** The length of a number that was complete when the field got the focus. */
  const whole = useRef<number>(undefined);
  /** Stays true on phones: only browsers have `isComposing`. */
  const composing = useRef(true);
  const putCursorBack = useRef<() => void>(undefined);

  useLayoutEffect(() => {
    if (isTaken) latest.current = value ?? '';
  }, [isTaken, value]);
  useEffect(() => (isTaken ? undefined : keyDrawn), [isTaken]);
  // The field may unmount before the keystroke is drawn.
  useEffect(() => keyDrawn, []);
  useLayoutEffect(() => {
    putCursorBack.current?.();
    if (isTaken) putCursorBack.current = undefined;
  });

  function plainOf(typed: string) {
    const text = typed.replace(LISTENING, '');
    if (takesNumbers) return latinDigits(text);
    if (isPassword) return text;
    return plainSigns(multiline ? text : text.replace(OTHER_BLANKS, ' '));
  }

  /**
   * While a number that begins with "91" is typed, it may have more than ten digits, since "91" may
   * be the country's code. In a number that was complete before, it isn't.
   */
  function enter() {
    const number = takesNumbers && clean?.(latest.current);
    const isWhole = number && clean?.(number.padEnd(99, '9')).length === number.length;
    whole.current = isWhole ? number.length : undefined;
  }

  function change(typed: string) {
    const before = latest.current;
    const refuse = () => setDraft({ shown: before, kept: before });
    const plain = plainOf(typed);
    const cleaned = clean ? clean(plain, before) : plain;
    if (takesNumbers && fitting(plain, before, before.length) === before) {
      // Where `clean` cuts, as in a phone number, a key in the middle would push the last digit out.
      const isCut = plain.startsWith(cleaned) && cleaned.length === before.length;
      const isWhole = before.length === whole.current;
      if (isCut || (isWhole && !cleaned.startsWith('+'))) return refuse();
    }
    /** The stored text was too long already. */
    const isTooLong = maxLength !== undefined && before.length > maxLength;
    // Cutting it now would remove its end unnoticed, so it just can't get longer.
    if (isTooLong && cleaned.length > before.length) return refuse();
    const kept = isTooLong ? cleaned : fitting(cleaned, plainOf(before), maxLength, multiline);
    if (accepts && !accepts(kept, before)) {
      refuse();
      refuseSigns();
      return;
    }
    const [start] = plain.split(INDIAN_LETTERS);
    const isRefused = start !== plain && !INDIAN_LETTERS.test(cleaned);
    if (isRefused) refuseSigns();
    // No kept text belongs to the refused word, or comes after it.
    const goes =
      isRefused && /(^|\s)$/.test(start) && clean!(start).trimEnd() === cleaned.trimEnd();
    const stays = !takesNumbers && composing.current && kept === cleaned && !goes;
    setDraft({ shown: stays ? typed : kept, kept });
    latest.current = kept;
    // What is left may be a country's code, with which another number begins.
    if (kept.length < 3) whole.current = undefined;
    keyTyped();
    onChangeText?.(kept);
  }

  return {
    // If the form was emptied or filled in the meantime, its text is shown.
    value: isShown ? draft.shown : value,
    // The platform would cut a pasted "1234 5678 9012" before its blanks are gone.
    maxLength: clean ? undefined : maxLength,
    onChange: (event: TextInputChangeEvent) => {
      composing.current = (event.nativeEvent as { isComposing?: boolean }).isComposing ?? true;
      putCursorBack.current = keepCursor(event);
      onChange?.(event);
    },
    onChangeText: change,
    enter,
    leave: () => setDraft((last) => last && { ...last, shown: last.kept }),
  };
}
