/** How long the mark takes to arrive. */
export const ARRIVAL_MS = 1200;

const startedAt = Date.now();

/** Milliseconds since the app's first picture. */
export const sinceStart = () => Date.now() - startedAt;
