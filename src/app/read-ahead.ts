import { menuRoutes } from './menu-routes';

/**
 * Reads the features' code while the mark rests and the user types his password: the first figures
 * and the menu's pages don't wait for it then. One at a time, so that nothing else is held up.
 */
export function readAhead([read, ...others] = Object.values(menuRoutes)) {
  read?.();
  if (others.length) setTimeout(() => readAhead(others));
}
