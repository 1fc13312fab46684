import { createContext, useContext, useEffect, type SetStateAction } from 'react';

import { warnBeforeUnload } from '@/platform/warn-before-unload';

/**
 * Counts the dirty forms of a menu screen. The side menu's navigator provides it around each
 * screen.
 */
export const KeepMounted = createContext<(forms: SetStateAction<number>) => void>(() => {});

/**
 * A menu screen unmounts when another one opens, and starts afresh. While `changed` is true it
 * stays mounted instead, so that a half-filled form is still there when the user comes back. A
 * browser asks before it closes the page, unless what is kept is saved already.
 */
export function useKeepMounted(changed: boolean, isUnsaved = true) {
  const setForms = useContext(KeepMounted);
  useEffect(() => {
    if (!changed) return;
    setForms((forms) => forms + 1);
    return () => setForms((forms) => forms - 1);
  }, [setForms, changed]);

  const isHeld = changed && isUnsaved;
  useEffect(() => (isHeld ? warnBeforeUnload() : undefined), [isHeld]);
}
