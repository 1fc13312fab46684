/** The smallest touch target that a thumb hits without aiming. */
const THUMB = 44;

/**
 * Enlarges the touch target of a small control without changing the layout. A `hitSlop` isn't
 * enough: browsers ignore it.
 */
export function touchArea(height: number, width = THUMB) {
  const vertical = Math.max(0, (THUMB - height) / 2);
  const horizontal = Math.max(0, (THUMB - width) / 2);
  return {
    paddingVertical: vertical,
    marginVertical: -vertical,
    paddingHorizontal: horizontal,
    marginHorizontal: -horizontal,
  };
}
