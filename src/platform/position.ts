export type Position = { latitude: number; longitude: number };

/** How many milliseconds a reading may take, and how old an earlier position may be. */
export const TIME_OUT = 15_000;
export const MAXIMUM_AGE = 10_000;
