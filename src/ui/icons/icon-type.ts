import type { ComponentType } from 'react';

export type IconType =
  | 'AntDesign'
  | 'Entypo'
  | 'Feather'
  | 'FontAwesome'
  | 'FontAwesome6'
  | 'Fontisto'
  | 'Ionicons'
  | 'MaterialCommunityIcons'
  | 'MaterialIcons'
  | 'Octicons';

export type IconSet = ComponentType<{ name: string; size: number; color: string }>;

export type IconSets = Record<IconType, IconSet>;
