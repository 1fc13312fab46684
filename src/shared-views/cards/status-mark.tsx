import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { Icon } from '@/ui/icons/icon';

/** What a status means at a glance: all is well, or something is open or was refused. */
export type Mark = 'check' | 'alert';

/** The small round mark that stands before the text of a status. */
export function StatusMark({ mark }: { mark: Mark }) {
  const { titleText, modalButton, primaryBackground } = useThemeColors();
  const good = mark === 'check';
  return (
    <View style={[styles.mark, { backgroundColor: good ? titleText : modalButton }]}>
      <Icon
        name={good ? 'check' : 'exclamation-thick'}
        type={good ? 'MaterialIcons' : 'MaterialCommunityIcons'}
        size={12}
        color={primaryBackground}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  mark: {
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
