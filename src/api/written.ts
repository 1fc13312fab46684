import { NavigationRouteContext } from '@react-navigation/native';
import { useContext } from 'react';
import { create } from 'zustand';

import { toldSoFar } from './client';

/** How many writes each screen has made. */
const useWritten = create<Record<string, number>>(() => ({}));

export const useScreenKey = () => useContext(NavigationRouteContext)?.key ?? '';

/**
 * Notes a screen's write if it told the service anything: drawing a picture makes no list old. What
 * failed may have been done all the same, or in part.
 */
export async function noteWrite<Result>(screen: string, write: () => Promise<Result>) {
  const before = toldSoFar();
  try {
    return await write();
  } finally {
    if (toldSoFar() !== before) {
      useWritten.setState((made) => ({ [screen]: (made[screen] ?? 0) + 1 }));
    }
  }
}

/** Counts what was written on all other screens: what this one has loaded before may be old. */
export function useWrittenElsewhere() {
  const screen = useScreenKey();
  return useWritten((made) =>
    Object.keys(made).reduce((sum, key) => (key === screen ? sum : sum + made[key]), 0),
  );
}
