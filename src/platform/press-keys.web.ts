import type { KeyboardEvent } from 'react';

/**
 * For controls with the role of a link: React Native leaves their Enter key to the browser, which
 * only presses links with an address.
 */
export const pressedByEnter = {
  onKeyDown: ({ key, currentTarget }: KeyboardEvent<HTMLElement>) => {
    if (key === 'Enter') currentTarget.click();
  },
};

/**
 * For controls with the role of a checkbox, radio, switch or tab: React Native lets the space bar
 * press only buttons, and the browser would scroll the page.
 */
export const pressedBySpace = {
  onKeyDown: (event: KeyboardEvent<HTMLElement>) => {
    if (event.key !== ' ') return;
    event.preventDefault();
    if (!event.repeat) event.currentTarget.click();
  },
};
