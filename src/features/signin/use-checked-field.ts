import { useState } from 'react';

import { useDebouncedValue } from '@/common/use-debounced-value';

const REST_MS = 750;

/**
 * A text field with debounced validation: it shows its error after a pause in typing or on blur,
 * and none before it was touched. `check` validates at once, for a submit.
 */
export function useCheckedField(validate: (text: string) => string | null) {
  const [text, setText] = useState('');
  const [touched, setTouched] = useState(false);
  const [left, setLeft] = useState<string | null>(null);
  const rested = useDebouncedValue(touched ? text : null, REST_MS);
  const judged = text === left ? left : rested;
  const valid = validate(text) === null;

  function check() {
    setTouched(true);
    setLeft(text);
    return valid;
  }

  return {
    text,
    valid,
    check,
    clear: () => {
      setText('');
      setTouched(false);
      setLeft(null);
    },
    input: {
      value: text,
      // Clear the error at once, not on blur: the layout would shift, and the button would move
      // away under the finger.
      error: valid || judged === null ? null : validate(judged),
      onChangeText: (typed: string) => {
        setTouched(true);
        setText(typed);
      },
      onBlur: () => void check(),
    },
  };
}
