import { createContext, useContext, useEffect, type SetStateAction } from 'react';

/** Counts the changed forms of a menu screen. Set by the side menu's navigator around each one. */
export const KeepScreen = createContext<(forms: SetStateAction<number>) => void>(() => {});

/**
 * A menu screen starts afresh each time it is opened. While `changed` is true it stays alive
 * instead, so that a half-filled form is still there when the user comes back.
 */
export function useKeepScreen(changed: boolean) {
  const setForms = useContext(KeepScreen);
  useEffect(() => {
    if (!changed) return;
    setForms((forms) => forms + 1);
    return () => setForms((forms) => forms - 1);
  }, [setForms, changed]);
}
