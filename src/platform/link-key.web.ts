import type { KeyboardEvent } from 'react';

/**
 * For controls with the role of a link: React Native leaves their Enter key to the browser, which
 * only knows links with an address.
 */
export const pressedByEnter = {
  onKeyDown: ({ key, currentTarget }: KeyboardEvent<HTMLElement>) => {
    if (key === 'Enter') currentTarget.click();
  },
};
