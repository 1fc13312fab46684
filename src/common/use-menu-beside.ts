import { Dimensions, useWindowDimensions } from 'react-native';
import { create } from 'zustand';

/** A screen whose shorter side has less is a phone's, however it is held. */
const TABLET = 600;

/** How much of the window's left side the menu takes from the screens. */
export const useMenuRoom = create(() => 0);

/** In a wide window the side menu stands beside the screens instead of sliding over them. */
export function useMenuBeside() {
  const { width } = useWindowDimensions();
  const screen = Dimensions.get('screen');
  return width >= 768 && Math.min(screen.width, screen.height) >= TABLET;
}
