import { menuRoutes } from './menu-routes';

/**
 * Preloads the features' code during the splash and while the user types his password, so that the
 * first pages after sign-in open at once. One at a time, so that the JavaScript thread isn't
 * blocked.
 */
export function readAhead([read, ...others] = Object.values(menuRoutes)) {
  read?.();
  if (others.length) setTimeout(() => readAhead(others));
}
