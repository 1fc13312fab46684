import { MAXIMUM_AGE, TIME_OUT, type Position } from './position';

/** Reads one precise position. Rejects if none is found in time. */
export const readPosition = () =>
  new Promise<Position>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(({ coords }) => resolve(coords), reject, {
      enableHighAccuracy: true,
      timeout: TIME_OUT,
      maximumAge: MAXIMUM_AGE,
    }),
  );
