import { StyleSheet } from 'react-native';

import { formatDate } from '@/common/dates';
import { useThemeColors } from '@/common/theme';
import { PrimaryText } from '@/ui/text';

/** The days that a list is about. */
export function Period({ start, end }: { start?: string; end?: string }) {
  const { titleText, secondaryView } = useThemeColors();
  if (!start && !end) return null;
  return (
    <PrimaryText style={[styles.period, { color: titleText, backgroundColor: secondaryView }]}>
      ({[start, end].map(formatDate).join(' -  ')})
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
