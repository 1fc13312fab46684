import { useWindowDimensions } from 'react-native';
import { create } from 'zustand';

/** The width that the side menu takes from the screens; 0 while it slides over them. */
export const useMenuRoom = create(() => 0);

/** In a wide window the side menu stands beside the screens instead of sliding over them. */
export const useMenuBeside = () => useWindowDimensions().width >= 768;
