import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';

/** The round mark of a choice among several. */
export function RadioMark({ chosen, color }: { chosen: boolean; color?: string }) {
  const { primaryText } = useThemeColors();
  const ink = color ?? primaryText;
  return (
    <View style={[styles.ring, { borderColor: ink }]}>
      {chosen && <View style={[styles.dot, { backgroundColor: ink }]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  ring: {
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
