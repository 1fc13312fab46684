/** Points on the longer side of a photo: small writing stays legible, and a weak line carries it. */
const LONGER_SIDE = 2000;

type Size = { width: number; height: number };

/** The size in which a photo of this one goes out; null if it is small enough. */
export function smallerSize({ width, height }: Size): Size | null {
  const scale = LONGER_SIDE / Math.max(width, height);
  if (scale >= 1) return null;
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}
