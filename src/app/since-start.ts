/** How long the animation of the mark takes. */
export const ARRIVAL_MS = 1200;

const startedAt = Date.now();

/** Milliseconds since the app's first picture. */
export const sinceStart = () => Date.now() - startedAt;
