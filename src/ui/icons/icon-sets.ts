/* eslint-disable @typescript-eslint/no-require-imports --
   The sets name some 15,000 glyphs: each is read with its first icon, not when the app starts. */
import type { IconSets } from './icon-type';

export const iconSets: IconSets = {
  get AntDesign() {
    return require('@expo/vector-icons/AntDesign').default;
  },
  get Entypo() {
    return require('@expo/vector-icons/Entypo').default;
  },
  get Feather() {
    return require('@expo/vector-icons/Feather').default;
  },
  get FontAwesome() {
    return require('@expo/vector-icons/FontAwesome').default;
  },
  get FontAwesome6() {
    return require('@expo/vector-icons/FontAwesome6').default;
  },
  get Fontisto() {
    return require('@expo/vector-icons/Fontisto').default;
  },
  get Ionicons() {
    return require('@expo/vector-icons/Ionicons').default;
  },
  get MaterialCommunityIcons() {
    return require('@expo/vector-icons/MaterialCommunityIcons').default;
  },
  get MaterialIcons() {
    return require('@expo/vector-icons/MaterialIcons').default;
  },
  get Octicons() {
    return require('@expo/vector-icons/Octicons').default;
  },
};
