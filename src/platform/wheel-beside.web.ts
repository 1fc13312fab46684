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
    // With the control key it zooms.
    if (ctrlKey) return;
    const scroller = Array.from(currentTarget.querySelectorAll('*')).find(scrolls);
    // Over the column itself the browser scrolls.
    if (scroller && scroller !== target && (target as Element).contains(scroller)) {
      scroller.scrollBy(0, deltaY);
    }
  },
};
