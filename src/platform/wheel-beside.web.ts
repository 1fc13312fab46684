import type { WheelEvent } from 'react';

const scrolls = (element: Element) =>
  /auto|scroll/.test(getComputedStyle(element).overflowY) &&
  element.scrollHeight > element.clientHeight;

/**
 * For the ground of a screen, on which its column stands: beside the column nothing scrolls, so the
 * column takes the wheel.
 */
export const wheelBeside = {
  onWheel({ target, currentTarget, deltaY, ctrlKey }: WheelEvent<HTMLElement>) {
    // Over the column the browser scrolls by itself; with the control key it zooms.
    if (target !== currentTarget || ctrlKey) return;
    Array.from(currentTarget.querySelectorAll('*')).find(scrolls)?.scrollBy(0, deltaY);
  },
};
