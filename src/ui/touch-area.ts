/** What a thumb hits without aiming. */
const THUMB = 44;

/**
 * Widens what can be pressed of a control that is drawn smaller, without moving its neighbours. A
 * `hitSlop` wouldn't do: it ends at the parent, and browsers know none.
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
