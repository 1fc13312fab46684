import { useState } from 'react';
import { Keyboard } from 'react-native';

import type { FailureMeta } from '@/api/failures';
import { useLookup } from '@/api/use-lookup';
import { isFilled } from '@/common/rules';

type Options = {
  /** What was found stays when the field is emptied by hand, or when another search fails. */
  keeps?: { whenEmptied?: boolean; afterFailure?: boolean };
  onFailed?: () => void;
  failure?: FailureMeta;
};

/** A search that waits for a press: give `field` to its `SearchField`. */
export function useTypedSearch<Result>(
  find: (text: string, signal: AbortSignal) => Promise<Result>,
  { keeps = {}, onFailed, failure }: Options = {},
) {
  const [text, setText] = useState('');
  const [found, setFound] = useState<{ text: string; result: Result }>();
  /** Since the last answer the field was never emptied. */
  const [searched, setSearched] = useState(false);

  const { run, drop, busy } = useLookup(
    (asked: string, signal) =>
      find(asked, signal).catch((error) => {
        if (!signal.aborted) {
          if (!keeps.afterFailure) setFound(undefined);
          onFailed?.();
        }
        throw error;
      }),
    (result, asked) => {
      setFound({ text: asked, result });
      setSearched(text !== '');
    },
  );

  function type(typed: string) {
    setText(typed);
    if (typed) return;
    drop();
    setSearched(false);
    if (!keeps.whenEmptied) setFound(undefined);
  }

  function clear() {
    type('');
    setFound(undefined);
  }

  function search() {
    Keyboard.dismiss();
    if (isFilled(text)) run(text, failure);
  }

  return {
    text,
    found,
    clear,
    drop,
    /** Searches again, whatever the field holds by now. */
    reload: (asked: string) => run(asked, failure),
    field: {
      value: text,
      onChangeText: type,
      onSearch: search,
      onClear: clear,
      searched,
      busy,
    },
  };
}
