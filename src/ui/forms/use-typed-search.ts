import { useState } from 'react';
import { Keyboard } from 'react-native';

type Options = {
  /** What the field holds at first. */
  initial?: string;
  /** The search in force, another object at each press. */
  search: object | null;
  /** Whether the search in force has brought something that the cross can clear away. */
  answered: boolean;
  busy?: boolean;
  onSearch: (text: string) => void;
  onClear: () => void;
  onType?: (text: string) => void;
};

/**
 * A search that waits for its press: give `field` to its `SearchField`. The magnifier starts it, and
 * the cross that comes with the answer clears it. Emptied by hand, the field has its magnifier again.
 */
export function useTypedSearch(options: Options) {
  const { initial = '', search, answered, busy, onSearch, onClear, onType } = options;
  const [text, setText] = useState(initial);
  /** The search that stood when the field was last emptied. */
  const [abandoned, setAbandoned] = useState<object | null>(null);

  function type(typed: string) {
    setText(typed);
    if (!typed) setAbandoned(search);
    onType?.(typed);
  }

  return {
    text,
    type,
    field: {
      value: text,
      onChangeText: type,
      onSearch: () => {
        Keyboard.dismiss();
        onSearch(text);
      },
      onClear: () => {
        Keyboard.dismiss();
        type('');
        onClear();
      },
      searched: answered && search !== abandoned,
      busy,
    },
  };
}
