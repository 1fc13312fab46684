import { useInsertionEffect, useRef } from 'react';

/**
 * A busy phone hands over the last key and the press that follows it in one task, and React renders
 * after both (`EventQueueProcessor::flushEvents`): the closure of the press is stale, and would send what
 * was there before that key. So the press waits until the key is drawn, with all that follows from it,
 * such as a look-up that holds the form.
 */
let isDrawn = true;
let waiting: (() => void)[] = [];

/** For a field that has told its form of a key. */
export function keyTyped() {
  isDrawn = false;
}

/** The same field once all is drawn, or gone. */
export function keyDrawn() {
  isDrawn = true;
  const due = waiting;
  waiting = [];
  // Not within React's commit.
  if (due.length) setTimeout(() => due.forEach((run) => run()));
}

/**
 * For a handler that sends typed text: of a button, of Enter, or when a field is left. Not for the rows of
 * a list: as a key narrows it, the row under the finger becomes another one's. What the key has taken off
 * the screen does nothing: its closure stays stale.
 */
export function useAfterLastKey<Args extends unknown[]>(
  handler: ((...args: Args) => void) | null | undefined,
) {
  const newest = useRef(handler);
  useInsertionEffect(() => {
    newest.current = handler;
    return () => {
      newest.current = undefined;
    };
  });
  return (...args: Args) => {
    if (isDrawn) handler?.(...args);
    else waiting.push(() => newest.current?.(...args));
  };
}
