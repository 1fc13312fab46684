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
  debounceMs?: number;
  /** False turns off the local filter of the response. */
  narrow?: boolean;
  /** Opens the sheet when the search starts, not when its response arrives. */
  opensAtOnce?: boolean;
  failure?: FailureMeta;
};

/** Whether a search for these letters also finds this name. */
const beginsWith = (name: string, letters: string) =>
  name.slice(0, MIN_SEARCH_LENGTH).toUpperCase() === letters.toUpperCase();

/** Searches a list of people while a name is typed. Calls `onOpen` when the sheet has to open. */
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

  /** If the sheet opens at once, the blank that keyboards add after a word must not open it. */
  const isShort = (name: string) => (opensAtOnce ? name.trim() : name).length < MIN_SEARCH_LENGTH;

  async function find(letters: string, signal: AbortSignal) {
    // The debounce is part of the look-up, so that `busy` is true from the keystroke on.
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
  // If the typed text is accepted, the form needn't wait for the search.
  useBlockSubmit(busy && !onUnknown);

  /** A name may also arrive all at once: pasted, suggested by the keyboard, typed in one swipe. */
  function ask(name: string) {
    const letters = name.slice(0, MIN_SEARCH_LENGTH);
    // One key changes one letter. Else it's a new name: pasted, or typed into an emptied field.
    const goesOn = text !== '' && Math.abs(name.length - text.length) < 2;
    if (goesOn && name.length > MIN_SEARCH_LENGTH && beginsWith(name, asked.current)) return;
    drop();
    setFailed(false);
    asked.current = isShort(name) ? '' : letters;
    if (isShort(name)) return;
    run(letters, failure);
    if (opensAtOnce) onOpen();
  }

  /** Cancels a search that is waiting or in flight. Its letters can then be searched for again. */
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
    // Drop stale results of other letters. A text too short for a search only filters them.
    const isOther = typed.length >= MIN_SEARCH_LENGTH && !beginsWith(typed, asked.current);
    if (typed ? isOther : onUnknown) setFound(undefined);
    ask(typed);
  }

  return { found, shown, busy, failed, isShort: isShort(text), type, cancel: stop };
}
