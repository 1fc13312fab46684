import type { ViewProps } from 'react-native';

/** For screens that lie under an open layer: screen readers pass them over. */
export const outOfReach = (covered: boolean): ViewProps => ({ 'aria-hidden': covered });
