import { useState } from 'react';

import type { FailureMeta } from '@/api/failures';
import { useLookup } from '@/api/use-lookup';
import { isFilled } from '@/common/rules';
import { useTypedSearch } from '@/ui/forms/use-typed-search';

type Search = { text: string };

type Options = {
  /** Keeps the result when the field is emptied by hand, or when another search fails. */
  keeps?: { whenEmptied?: boolean; afterFailure?: boolean };
  onFailed?: () => void;
  failure?: FailureMeta;
};

/** Finds something by a typed number: give `field` to its `SearchField`. */
export function useSearchLookup<Result>(
  find: (text: string, signal: AbortSignal) => Promise<Result>,
  { keeps = {}, onFailed, failure }: Options = {},
) {
  const [found, setFound] = useState<{ search: Search; result: Result }>();
  const [asked, setAsked] = useState<Search>();

  const { run, drop, busy } = useLookup(
    ({ text }: Search, signal) =>
      find(text, signal).catch((error) => {
        if (!signal.aborted) {
          if (!keeps.afterFailure) setFound(undefined);
          onFailed?.();
        }
        throw error;
      }),
    (result, search) => setFound({ search, result }),
  );

  function ask(search: Search, meta = failure) {
    setAsked(search);
    run(search, meta);
  }

  const { text, unchanged, field } = useTypedSearch({
    inForce: found?.search.text,
    answered: found !== undefined,
    busy,
    onSearch: (typed) => isFilled(typed) && ask({ text: typed }),
    onClear: () => setFound(undefined),
    onType: (typed) => {
      if (typed) return;
      drop();
      if (!keeps.whenEmptied) setFound(undefined);
    },
  });

  return {
    text,
    unchanged,
    field,
    found,
    /** The text of the search in flight. */
    awaited: busy ? asked?.text : undefined,
    /**
     * Refetches the result, whatever the field holds by now. Silent, because the user didn't ask
     * for it: an error toast would cover the answer to his own press.
     */
    reload: () => found && ask(found.search, { silent: true }),
  };
}
