import type { ViewProps } from 'react-native';

/** For what lies under an open layer: screen readers pass it over. */
export const inert = (covered: boolean): ViewProps => ({
  'aria-hidden': covered,
  // Else Android makes a view of it only while it is hidden, and takes every screen out of the
  // window and puts it back each time.
  collapsable: false,
});
