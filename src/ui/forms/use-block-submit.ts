import { createContext, useContext, useEffect, type SetStateAction } from 'react';

/** Counts the look-ups in flight. The form provides it around its fields. */
export const BlockSubmit = createContext<(blocks: SetStateAction<number>) => void>(() => {});

/**
 * Disables a form's submit button while a look-up is in flight that fills its fields. If the
 * look-up is debounced, pass true from the keystroke on, not only once the request is sent.
 */
export function useBlockSubmit(waiting: boolean) {
  const setBlocks = useContext(BlockSubmit);
  useEffect(() => {
    if (!waiting) return;
    setBlocks((count) => count + 1);
    return () => setBlocks((count) => count - 1);
  }, [waiting, setBlocks]);
}

/** True while the keyboard's submit key does nothing, as the form still waits for something. */
export const SubmitKeyDisabled = createContext(false);
