import { createContext, useContext, useEffect, useState, type SetStateAction } from 'react';

/** Counts the look-ups in flight. The form provides it around its fields. */
export const HoldForm = createContext<(holds: SetStateAction<number>) => void>(() => {});

/**
 * Disables a form's submit button while a look-up is in flight that fills its fields. If the
 * look-up is debounced, pass true from the keystroke on, not only once the request is sent.
 */
export function useHoldForm(waiting: boolean) {
  const setHolds = useContext(HoldForm);
  useEffect(() => {
    if (!waiting) return;
    setHolds((count) => count + 1);
    return () => setHolds((count) => count - 1);
  }, [waiting, setHolds]);
}

/** True while the keyboard's own key does nothing: it would send a form that still waits. */
export const KeyWaits = createContext(false);

/** The fields that are unfinished, each with what makes it say so. The form provides it around them. */
export const Unfinished = createContext<Set<() => void> | null>(null);

/**
 * Refuses a form's submit while a field holds what the form doesn't know, such as a name for which
 * nobody is picked. True once that has happened: the field has to say why.
 */
export function useUnfinished(unfinished: boolean) {
  const fields = useContext(Unfinished);
  const [refused, setRefused] = useState(false);
  if (refused && !unfinished) setRefused(false);
  useEffect(() => {
    if (!unfinished || !fields) return;
    const refuse = () => setRefused(true);
    fields.add(refuse);
    return () => void fields.delete(refuse);
  }, [unfinished, fields]);
  return refused;
}
