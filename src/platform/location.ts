import * as Location from 'expo-location';

import { MAXIMUM_AGE, TIME_OUT, type Position } from './position';

/** How many metres a position may be off. One that comes from a phone mast is off by kilometres. */
const PRECISE = 50;

/** Reads one precise position. Rejects if none is found in time. */
export async function readPosition(): Promise<Position> {
  const recent = await Location.getLastKnownPositionAsync({
    maxAge: MAXIMUM_AGE,
    requiredAccuracy: PRECISE,
  });
  if (recent) return recent.coords;

  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeOut = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('No position in time')), TIME_OUT);
  });
  const fix = Location.getCurrentPositionAsync({
    accuracy: Location.Accuracy.High,
    // Android's question about its location setting would use up the time.
    mayShowUserSettingsDialog: false,
  });
  try {
    return (await Promise.race([fix, timeOut])).coords;
  } finally {
    clearTimeout(timer);
  }
}
