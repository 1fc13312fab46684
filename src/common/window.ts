import { useWindowDimensions } from 'react-native';

/** In a wide window the side menu stands beside the screens instead of sliding over them. */
export const useMenuBeside = () => useWindowDimensions().width >= 768;
