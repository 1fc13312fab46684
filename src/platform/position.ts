export type Position = { latitude: number; longitude: number };

/** Milliseconds a reading may take, and how old one found earlier may be. */
export const TIME_OUT = 15_000;
export const MAXIMUM_AGE = 10_000;
