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
  const [asked, setAsked] = useState('');
  /** Since the last answer the field was never emptied. */
  const [searched, setSearched] = useState(false);

  const { run, drop, busy } = useLookup(
    (wanted: string, signal) =>
      find(wanted, signal).catch((error) => {
        if (!signal.aborted) {
          if (!keeps.afterFailure) setFound(undefined);
          onFailed?.();
        }
        throw error;
      }),
    (result, wanted) => {
      setFound({ text: wanted, result });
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

  function ask(wanted: string, meta = failure) {
    setAsked(wanted);
    run(wanted, meta);
  }

  function search() {
    Keyboard.dismiss();
    if (isFilled(text)) ask(text);
  }

  return {
    text,
    found,
    clear,
    /** The text whose answer is on its way. */
    awaited: busy ? asked : undefined,
    /**
     * Loads again what was found, whatever the field holds by now. Nobody has asked for that: a
     * failure would stand over the answer to what the user does meanwhile.
     */
    reload: () => found && ask(found.text, { silent: true }),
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
