import { useState } from 'react';
import { Keyboard } from 'react-native';

type Options = {
  /** What the field holds at first. */
  initial?: string;
  /** The text of the search in force. */
  inForce: string | undefined;
  /** Whether the search in force has brought something that the cross can clear away. */
  answered: boolean;
  busy?: boolean;
  onSearch: (text: string) => void;
  onClear: () => void;
  onType?: (text: string) => void;
};

/**
 * A search that starts at a press: give `field` to its `SearchField`. The magnifier starts it, and
 * the cross that comes with the answer clears it. Once the text is changed, the magnifier is back.
 */
export function useTypedSearch(options: Options) {
  const { initial = '', inForce, answered, busy, onSearch, onClear, onType } = options;
  const [text, setText] = useState(initial);
  const unchanged = text === inForce;

  function type(typed: string) {
    setText(typed);
    onType?.(typed);
  }

  return {
    text,
    type,
    /** The field still holds what was searched for: only then may a page say that nothing was found. */
    unchanged,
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
      searched: answered && unchanged,
      busy,
    },
  };
}
