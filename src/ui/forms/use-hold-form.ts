import { createContext, useContext, useEffect, type SetStateAction } from 'react';

/** Counts what a form has to wait for. Set by the form around its fields. */
export const HoldForm = createContext<(holds: SetStateAction<number>) => void>(() => {});

/**
 * Keeps a form's way forward closed while an answer is awaited that fills fields of the open page.
 * Where a look-up starts a moment after the last key, it is awaited from that key on.
 */
export function useHoldForm(waiting: boolean) {
  const setHolds = useContext(HoldForm);
  useEffect(() => {
    if (!waiting) return;
    setHolds((count) => count + 1);
    return () => setHolds((count) => count - 1);
  }, [waiting, setHolds]);
}
