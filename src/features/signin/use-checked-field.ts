import { useState } from 'react';

import { useDebouncedValue } from '@/common/use-debounced-value';

const REST_MS = 750;

/**
 * A typed field that tells what is wrong with it once the typing rests or the field is left, and
 * nothing before it was touched. `check` marks it as wrong at once, as a submit does.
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
      // A message that went only as the field is left would move the button under the finger.
      error: valid || judged === null ? null : validate(judged),
      onChangeText: (typed: string) => {
        setTouched(true);
        setText(typed);
      },
      onBlur: () => void check(),
    },
  };
}
