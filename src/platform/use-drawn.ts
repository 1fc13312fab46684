import { useDeferredValue } from 'react';

/** Whether React has drawn all that follows from a change: the content of a layer renders late. */
export const useDrawn = (change: unknown) => useDeferredValue(change) === change;
