import type { ComponentType } from 'react';
import type { ImageSourcePropType } from 'react-native';

import { Icon, type IconType } from './icon';
import { AppImages } from './images';
import { CustomIcon, SVG } from './svg-icon';

/** A path or picture of `AppImages`, a drawing of `Use_Icons`, or a glyph of an icon font. */
export type IconLike =
  | string
  | ImageSourcePropType
  | ComponentType<{ iconColor?: string; width?: number; height?: number }>
  | { name: string; type: IconType };

/** Paths that are drawn in another box than the usual one of 24 units. */
const boxes: Record<string, number | undefined> = {
  [AppImages.AddWL]: 20,
  [AppImages.AddHeart]: 20,
  [AppImages.GlobalWL]: 20,
  [AppImages.PinIcon]: 20,
  [AppImages.PinnedIcon]: 20,
  [AppImages.DownloadIcon]: 20,
  [AppImages.DownArrow]: 20,
  [AppImages.MergeData]: 18,
  [AppImages.Pluse]: 12,
};

type Props = { icon: IconLike; size: number; color: string };

export function AnyIcon({ icon, size, color }: Props) {
  if (typeof icon === 'string') {
    const box = boxes[icon] ?? 24;
    return <SVG d={icon} width={size} height={size} viewBox={`0 0 ${box} ${box}`} color={color} />;
  }
  if (typeof icon === 'function') {
    const Drawing = icon;
    return <Drawing iconColor={color} width={size} height={size} />;
  }
  if (typeof icon === 'object' && 'name' in icon) {
    return <Icon {...icon} size={size} color={color} />;
  }
  return <CustomIcon source={icon} size={size} color={color} />;
}
