import { useInsertionEffect, useRef } from 'react';

/**
 * A busy phone may deliver the last keystroke and the press after it in one task. React renders
 * after both (`EventQueueProcessor::flushEvents`): the press has a stale closure, and would send
 * the text without that keystroke. So the press waits until the keystroke is drawn, with all that
 * follows from it, such as a look-up that blocks the submit button.
 */
let isDrawn = true;
let waiting: (() => void)[] = [];

/** A field calls this after it has passed a keystroke on to its form. */
export function keyTyped() {
  isDrawn = false;
}

/** The field calls this once everything is drawn, or when it unmounts. */
export function keyDrawn() {
  isDrawn = true;
  const due = waiting;
  waiting = [];
  // Run them after React's commit, not within it.
  if (due.length) setTimeout(() => due.forEach((run) => run()));
}

/**
 * For a handler that uses typed text: on a button press, on Enter, or when a field is left. Not for
 * the rows of a list: the keystroke may filter them, and put another record under the finger. If it
 * has removed the control, nothing happens: the control's closure would be stale.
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
