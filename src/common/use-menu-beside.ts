import { useWindowDimensions } from 'react-native';
import { create } from 'zustand';

/** How much of the window's left side the menu takes from the screens. */
export const useMenuRoom = create(() => 0);

/** In a wide window the side menu stands beside the screens instead of sliding over them. */
export const useMenuBeside = () => useWindowDimensions().width >= 768;
