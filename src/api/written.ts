import { NavigationRouteContext } from '@react-navigation/native';
import { useContext } from 'react';
import { create } from 'zustand';

import { writesSoFar } from './client';

/** How many writes each screen has made. */
const useWritten = create<Record<string, number>>(() => ({}));

export const useScreenKey = () => useContext(NavigationRouteContext)?.key ?? '';

/**
 * Counts a screen's write, which makes the lists of other screens stale. Work that sent no write
 * request doesn't count; a failed write does, since it may have been processed.
 */
export async function noteWrite<Result>(screen: string, write: () => Promise<Result>) {
  const before = writesSoFar();
  try {
    return await write();
  } finally {
    if (writesSoFar() !== before) {
      useWritten.setState((made) => ({ [screen]: (made[screen] ?? 0) + 1 }));
    }
  }
}

/** Changes when another screen has written something: what this one has loaded may be stale. */
export function useWrittenElsewhere() {
  const screen = useScreenKey();
  return useWritten((made) =>
    Object.keys(made).reduce((sum, key) => (key === screen ? sum : sum + made[key]), 0),
  );
}
