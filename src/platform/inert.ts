import type { ViewProps } from 'react-native';

/** For what lies under an open layer: screen readers pass it over. */
export const inert = (covered: boolean): ViewProps => ({
  'aria-hidden': covered,
  // View flattening: Android would create this view only while it is hidden, and detach and
  // reattach every screen in it each time.
  collapsable: false,
});
