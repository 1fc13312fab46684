import { useEffect, useImperativeHandle, useRef, type Ref } from 'react';
import type { View } from 'react-native';

/** A list is at rest when no row has changed for this long. */
const REST_MS = 50;

const places = new WeakMap<Element, number>();
const timers = new WeakMap<Element, ReturnType<typeof setTimeout>>();

let pressed = false;
// If a press opens the context menu, the browser may not report its end.
for (const type of ['pointerdown', 'pointerup', 'pointercancel', 'contextmenu']) {
  window.addEventListener(type, () => (pressed = type === 'pointerdown'), { capture: true });
}

/**
 * Keeps the rows of a recycling list in order in the document, which the Tab key and screen readers
 * follow. On the screen they are in order anyway. `keyAt` tells which record a row shows: when a
 * row gets another record, its buttons lose the focus.
 */
export function useRowOrder(
  ref: Ref<View> | undefined,
  index: number,
  keyAt: (index: number) => unknown,
) {
  const row = useRef<View>(null);
  const lastKey = useRef<unknown>(undefined);
  useImperativeHandle(ref, () => row.current!, []);
  useEffect(() => {
    const element = row.current as unknown as HTMLElement;
    places.set(element, index);
    if (element.parentElement) arrangeAtRest(element.parentElement);
  }, [index]);

  // At each render: a renewed list may have another record at the same index.
  useEffect(() => {
    const element = row.current as unknown as HTMLElement;
    const key = keyAt(index);
    const isRecycled = lastKey.current !== undefined && lastKey.current !== key;
    lastKey.current = key;
    if (isRecycled && element.contains(document.activeElement)) holdFocus(element);
  });
  return row;
}

/**
 * Moves the focus from a button to its row, because the next key press is meant for the record that
 * was here before. From the row the arrow keys still scroll, and Tab goes on.
 */
function holdFocus(row: HTMLElement) {
  row.tabIndex = -1;
  row.style.outline = 'none';
  row.focus({ preventScroll: true });
}

function arrangeAtRest(list: Element) {
  clearTimeout(timers.get(list));
  const arrangeNow = () => {
    // A row that moves under the finger would lose the click.
    if (pressed) arrangeAtRest(list);
    else arrange(list);
  };
  timers.set(list, setTimeout(arrangeNow, REST_MS));
}

/**
 * Moves only the rows that are out of order: a moved row loses the focus and the selected text, and
 * costs a slow machine a frame. The row with the focus stays, and the others are put around it.
 */
function arrange(list: Element) {
  const rows = [...list.children].sort((one, other) => places.get(one)! - places.get(other)!);
  const focused = rows.findIndex((row) => row.contains(document.activeElement));
  // The rows in the middle are the least likely to have been recycled.
  const start = focused < 0 ? Math.floor(rows.length / 2) : focused;
  for (let at = start + 1; at < rows.length; at += 1) {
    if (rows[at - 1].nextSibling !== rows[at]) rows[at - 1].after(rows[at]);
  }
  for (let at = start - 1; at >= 0; at -= 1) {
    if (rows[at + 1].previousSibling !== rows[at]) rows[at + 1].before(rows[at]);
  }
}
