import { createContext, useContext, useEffect } from 'react';

/** Set by the side menu's navigator around each of its screens. */
export const KeepScreen = createContext<(keep: boolean) => void>(() => {});

/**
 * A menu screen starts afresh each time it is opened. While `changed` is true it stays alive
 * instead, so that a half-filled form is still there when the user comes back.
 */
export function useKeepScreen(changed: boolean) {
  const keep = useContext(KeepScreen);
  useEffect(() => {
    keep(changed);
    return () => keep(false);
  }, [keep, changed]);
}
