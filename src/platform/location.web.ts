import { MAXIMUM_AGE, TIME_OUT, type Position } from './position';

/** One precise position. Rejects when none is had in time. */
export const readPosition = () =>
  new Promise<Position>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(({ coords }) => resolve(coords), reject, {
      enableHighAccuracy: true,
      timeout: TIME_OUT,
      maximumAge: MAXIMUM_AGE,
    }),
  );
