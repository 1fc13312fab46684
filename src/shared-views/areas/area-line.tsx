import { useThemeColors } from '@/common/theme';
import { PrimaryText } from '@/ui/text';

import type { Area } from './records';

/** Names the area of the rows on screen: the filter's draft may differ from it. */
export function AreaLine({ area: { state, district } }: { area: Area }) {
  const { secondaryText } = useThemeColors();
  const text = [district, state].filter(Boolean).join(', ');
  return text ? <PrimaryText style={{ color: secondaryText }}>{text}</PrimaryText> : null;
}
