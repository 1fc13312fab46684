import { StyleSheet } from 'react-native';

import { formatDate } from '@/common/dates';
import { useThemeColors } from '@/common/theme';
import { PrimaryText } from '@/ui/text';

export type Days = { start?: string; end?: string };

export function Period({ days }: { days?: Days | 'all' }) {
  const { titleText, secondaryView } = useThemeColors();
  if (!days || (days !== 'all' && !days.start && !days.end)) return null;
  return (
    <PrimaryText style={[styles.period, { color: titleText, backgroundColor: secondaryView }]}>
      ({days === 'all' ? 'All days' : [days.start, days.end].map(formatDate).join(' -  ')})
    </PrimaryText>
  );
}

const styles = StyleSheet.create({
  period: {
    alignSelf: 'flex-start',
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 8,
    fontSize: 14,
  },
});
