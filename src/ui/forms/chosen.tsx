import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { Icon } from '../icons/icon';
import { Pressable } from '../pressable';
import { shieldTouch } from '../shield';
import { PrimaryText } from '../text';

type Props = {
  title: string;
  /** Its name for screen readers, where the title says more. */
  name?: string;
  onRemove: () => void;
};

/** One of several things that were chosen for a form. */
export function Chosen({ title, name = title, onRemove }: Props) {
  const { borderColor, primaryText } = useThemeColors();
  function remove() {
    // The line unmounts, and a second tap would remove the one that moves up.
    shieldTouch();
    onRemove();
  }
  return (
    <View style={[styles.line, { borderColor }]}>
      <PrimaryText style={styles.title}>{title}</PrimaryText>
      <Pressable role="button" aria-label={`Remove ${name}`} onPress={remove} style={styles.remove}>
        <Icon name="closecircleo" type="AntDesign" size={20} color={primaryText} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: 8,
    paddingLeft: 12,
  },
  title: { flex: 1 },
  remove: { width: 48, alignItems: 'center', justifyContent: 'center', minHeight: 44 },
});
