import { useDeferredValue, useEffect, useEffectEvent, useRef, useState } from 'react';

import type { FailureMeta } from '@/api/failures';
import { useLookup } from '@/api/use-lookup';
import { fuseFilter } from '@/common/search';
import { useBlockSubmit } from '@/ui/forms/use-block-submit';

import type { PeopleList } from './lists';

/** The service is searched by the first three letters. More letters only filter the response. */
export const MIN_SEARCH_LENGTH = 3;

export type PeopleSearch<Person> = {
  people: PeopleList<Person>;
  text: string;
  /** The text is a name that was picked: don't search for it again after a remount. */
  picked?: boolean;
  /** Takes the text as it was typed: the service's list doesn't hold everybody. */
  onUnknown?: (text: string) => void;
  /** The debounce time of the search. */
  debounceMs?: number;
  /** False turns off the local filter of the response. */
  narrow?: boolean;
  /** The sheet opens with the search, not with its response. */
  opensAtOnce?: boolean;
  failure?: FailureMeta;
};

/** Whether a search for these letters was one for this name. */
const beginsWith = (name: string, letters: string) =>
  name.slice(0, MIN_SEARCH_LENGTH).toUpperCase() === letters.toUpperCase();

/** Searches a list of people while a name is typed. `onOpen` is called when the sheet has to open. */
export function usePeopleSearch<Person>(search: PeopleSearch<Person>, onOpen: () => void) {
  const { people, text, picked, onUnknown, debounceMs = 300, narrow = true, failure } = search;
  const { opensAtOnce } = search;
  const [found, setFound] = useState<Person[]>();
  const [failed, setFailed] = useState(false);
  // Deferred: the typed letter shows first, then the list re-renders.
  const query = useDeferredValue(text);
  const shown = narrow && query.trim() ? fuseFilter(found, query, people.keys) : (found ?? []);
  /** The letters of the last search. */
  const asked = useRef('');

  /** A sheet that opens at once must not do so for the blank that keyboards put behind a word. */
  const isShort = (name: string) => (opensAtOnce ? name.trim() : name).length < MIN_SEARCH_LENGTH;

  async function find(letters: string, signal: AbortSignal) {
    // The debounce is a part of the look-up: `busy` from the keystroke on.
    await new Promise((resolve) => setTimeout(resolve, debounceMs));
    if (signal.aborted) return [];
    try {
      return await people.find(letters, signal);
    } catch (error) {
      if (!signal.aborted) {
        asked.current = '';
        setFailed(true);
      }
      throw error;
    }
  }

  const { run, drop, busy } = useLookup(find, (answer) => {
    setFound(answer);
    if (!opensAtOnce) onOpen();
  });
  // Nothing to wait for where the typed text counts.
  useBlockSubmit(busy && !onUnknown);

  /** A name may also come whole: pasted, suggested by the keyboard, typed in one glide. */
  function ask(name: string) {
    const letters = name.slice(0, MIN_SEARCH_LENGTH);
    // One key changes one letter. Else it's a new name: pasted, or typed after a pick emptied the field.
    const goesOn = text !== '' && Math.abs(name.length - text.length) < 2;
    if (goesOn && name.length > MIN_SEARCH_LENGTH && beginsWith(name, asked.current)) return;
    drop();
    setFailed(false);
    asked.current = isShort(name) ? '' : letters;
    if (isShort(name)) return;
    run(letters, failure);
    if (opensAtOnce) onOpen();
  }

  /** Gives up a search that is waiting or in flight; its letters are asked for again. */
  function stop() {
    drop();
    if (!found) asked.current = '';
  }

  // After a remount, search for a text whose search the unmount has cancelled.
  const askAgain = useEffectEvent(() => {
    if (!picked && text.length === MIN_SEARCH_LENGTH) ask(text);
  });
  useEffect(() => askAgain(), []);

  function type(typed: string) {
    // Drop stale results of other letters. Too few to search by only filter them.
    const isOther = typed.length >= MIN_SEARCH_LENGTH && !beginsWith(typed, asked.current);
    if (typed ? isOther : onUnknown) setFound(undefined);
    ask(typed);
  }

  return { found, shown, busy, failed, isShort: isShort(text), type, cancel: stop };
}
