import { StyleSheet } from 'react-native';

import { formatDate } from '@/common/dates';
import { useThemeColors } from '@/common/theme';
import { configValue } from '@/session/config-values';
import { useSession } from '@/session/context';
import { PrimaryText } from '@/ui/text';

/** The day up to which a page's data are complete, from a setting of the service. */
export function RefreshedOn({ setting }: { setting: string }) {
  const { refreshDate } = useSession();
  const { secondaryText } = useThemeColors();
  const day = formatDate(configValue(refreshDate, setting));
  return (
    <PrimaryText style={[styles.day, { color: secondaryText }]}>
      {`Refreshed on : ${day ?? '--'}`}
    </PrimaryText>
  );
}

const styles = StyleSheet.create({
  day: { textAlign: 'center', fontStyle: 'italic', fontSize: 14 },
});
