import type { View, ViewProps } from 'react-native';

/** For what lies under an open layer: neither keyboard nor screen reader gets there. */
export const outOfReach = (covered: boolean): ViewProps & { ref: (view: View | null) => void } => ({
  ref: (view) => (view as HTMLElement | null)?.toggleAttribute('inert', covered),
});
