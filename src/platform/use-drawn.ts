import { useDeferredValue } from 'react';

/** Whether React has drawn all that depends on a change: the content of a layer is drawn later. */
export const useDrawn = (change: unknown) => useDeferredValue(change) === change;
