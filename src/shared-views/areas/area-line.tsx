import { useThemeColors } from '@/common/theme';
import { PrimaryText } from '@/ui/text';

import type { Area } from './records';

/** Whose records are on screen: what is being chosen in the panel may be another place. */
export function AreaLine({ area: { state, district } }: { area: Area }) {
  const { secondaryText } = useThemeColors();
  const text = [district, state].filter(Boolean).join(', ');
  return text ? <PrimaryText style={{ color: secondaryText }}>{text}</PrimaryText> : null;
}
