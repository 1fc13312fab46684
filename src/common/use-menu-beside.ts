import { Dimensions, useWindowDimensions } from 'react-native';
import { create } from 'zustand';

/** The shorter side tells a tablet from a phone in landscape. */
const TABLET = 600;

/** How much of the window's left side the menu takes from the screens. */
export const useMenuRoom = create(() => 0);

/** In a wide window the side menu stands beside the screens instead of sliding over them. */
export function useMenuBeside() {
  const { width } = useWindowDimensions();
  const screen = Dimensions.get('screen');
  return width >= 768 && Math.min(screen.width, screen.height) >= TABLET;
}
