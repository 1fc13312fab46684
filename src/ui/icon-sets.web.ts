import { lazy } from 'react';

import type { IconSet, IconSets } from './icon-type';

/** A set that can't be fetched leaves its icons out; the screen stays. */
const fetched = (load: () => Promise<{ default: unknown }>) =>
  lazy(() => load().catch(() => ({ default: () => null })) as Promise<{ default: IconSet }>);

export const iconSets: IconSets = {
  AntDesign: fetched(() => import('@expo/vector-icons/AntDesign')),
  Entypo: fetched(() => import('@expo/vector-icons/Entypo')),
  Feather: fetched(() => import('@expo/vector-icons/Feather')),
  FontAwesome: fetched(() => import('@expo/vector-icons/FontAwesome')),
  FontAwesome6: fetched(() => import('@expo/vector-icons/FontAwesome6')),
  Fontisto: fetched(() => import('@expo/vector-icons/Fontisto')),
  Ionicons: fetched(() => import('@expo/vector-icons/Ionicons')),
  MaterialCommunityIcons: fetched(() => import('@expo/vector-icons/MaterialCommunityIcons')),
  MaterialIcons: fetched(() => import('@expo/vector-icons/MaterialIcons')),
  Octicons: fetched(() => import('@expo/vector-icons/Octicons')),
};
