import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { PrimaryText } from './text';

type Props = { picture: ReactElement; children: string; color?: string };

/** Shown on a page before its first search: tells the user what can be found there. */
export const BlankPage = ({ picture, children, color }: Props) => (
  <View style={styles.page}>
    {picture}
    <PrimaryText style={[styles.text, color !== undefined && { color }]}>{children}</PrimaryText>
  </View>
);

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 24,
    paddingHorizontal: 20,
  },
  text: { textAlign: 'center' },
});
