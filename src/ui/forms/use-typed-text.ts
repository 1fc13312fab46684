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
  /** What the field keeps of the typed text, which takes the place of the one `before`. */
  clean?: (text: string, before?: string) => string;
  /** Whether it takes what is kept; otherwise it stays as it was, and the user reads why. */
  accepts?: (text: string, before: string) => boolean;
  /** Its keyboard has digits only, and composes no words (IME). */
  takesNumbers?: boolean;
};

/** Bengali, Hindi and the other scripts of India, on which a phone's keyboard may stand. */
const INDIAN_LETTERS = /[\u0900-\u0DFF]/;

/**
 * The tab between two cells of a copied table, and the fixed blank (NBSP) of a document: in a text of
 * one line they are blanks.
 */
const OTHER_BLANKS = /[^\S ]/g;

/** Stands in the text of an iPhone while it listens (U+FFFC), and goes with the dictated words. */
const LISTENING = /\uFFFC/g;

/**
 * Lets a field keep something else than what is typed, such as capitals. The form gets it at once,
 * but the field shows it only on blur: a text that changes during composition (IME) is written
 * twice, "KKOKOL" for "kokol" (Android's `ReactEditText.manageSpans` removes the span that marks
 * it). `autoCorrect={false}` doesn't help: many keyboards compose all the same.
 *
 * For the same reason the field never shows a stale text. That of its form may come some renders late,
 * as in a layer; until then the field goes by what was typed.
 *
 * Words of another script go at once: shown until blur, a name would seem to be filled in. But of
 * "12ক" the field keeps the digits, which the keyboard may be composing together with the letter.
 */
export function useTypedText(typing: Typing) {
  const { value, maxLength, multiline, secureTextEntry, onChange, onChangeText } = typing;
  const { clean, accepts, takesNumbers } = typing;
  // A password keeps its signs, also while it is shown.
  const isPassword = secureTextEntry !== undefined;
  const [draft, setDraft] = useState<{ shown: string; kept: string } | null>(null);
  /** Whether the form has had the time to take the draft, or something else. */
  const isTaken = useDrawn(draft);
  const isShown = draft && (!isTaken || draft.kept === value);
  /** What the form holds, or will: several keys may come before it renders. */
  const latest = useRef('');
  /** The length of a number that was complete when the field got the focus. */
  const whole = useRef<number>(undefined);
  /** Only browsers have `isComposing`. */
  const composing = useRef(true);
  const putCursorBack = useRef<() => void>(undefined);

  useLayoutEffect(() => {
    if (isTaken) latest.current = value ?? '';
  }, [isTaken, value]);
  useEffect(() => (isTaken ? undefined : keyDrawn), [isTaken]);
  // It may unmount before the key is drawn.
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
   * A number that begins with "91" takes more digits than ten while it is typed, since these may be the
   * country's code. In one that was complete before they aren't.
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
    /** As it was stored. */
    const isTooLong = maxLength !== undefined && before.length > maxLength;
    // Cut now, it would lose its end without a word. It only takes no more.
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
    // Nothing that is kept belongs to the same word, or follows.
    const goes =
      isRefused && /(^|\s)$/.test(start) && clean!(start).trimEnd() === cleaned.trimEnd();
    const stays = !takesNumbers && composing.current && kept === cleaned && !goes;
    setDraft({ shown: stays ? typed : kept, kept });
    latest.current = kept;
    // What is left may be a country's code: it is another number.
    if (kept.length < 3) whole.current = undefined;
    keyTyped();
    onChangeText?.(kept);
  }

  return {
    // A form that was emptied or filled meanwhile counts.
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
