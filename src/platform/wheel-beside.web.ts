import type { WheelEvent } from 'react';

const scrolls = (element: Element) =>
  /auto|scroll/.test(getComputedStyle(element).overflowY) &&
  element.scrollHeight > element.clientHeight;

/**
 * For the background beside a screen's column: nothing scrolls there, so the wheel scrolls the
 * column.
 */
export const wheelBeside = {
  onWheel({ target, currentTarget, deltaY, ctrlKey }: WheelEvent<HTMLElement>) {
    // Over the column the browser scrolls by itself; with the control key it zooms.
    if (target !== currentTarget || ctrlKey) return;
    Array.from(currentTarget.querySelectorAll('*')).find(scrolls)?.scrollBy(0, deltaY);
  },
};
