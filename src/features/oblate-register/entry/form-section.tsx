import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { PrimaryText } from '@/ui/text';

/** Fields of a long form that belong together, under their heading. */
export function FormSection({ title, children }: { title: string; children: ReactNode }) {
  const { titleText } = useThemeColors();
  return (
    <View style={styles.section}>
      <PrimaryText role="heading" aria-level={2} style={[styles.title, { color: titleText }]}>
        {title}
      </PrimaryText>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 20, paddingBottom: 16 },
  title: { fontFamily: 'Recoleta-Medium', fontSize: 22 },
});
