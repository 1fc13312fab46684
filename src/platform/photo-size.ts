/** Pixels on a photo's longer side: small writing stays legible, and a slow connection copes. */
const LONGER_SIDE = 2000;

type Size = { width: number; height: number };

/** The size to which a photo is reduced before it is sent; null if it is small enough. */
export function smallerSize({ width, height }: Size): Size | null {
  const scale = LONGER_SIDE / Math.max(width, height);
  if (scale >= 1) return null;
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}
