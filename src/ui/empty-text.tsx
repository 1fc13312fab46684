import { StyleSheet } from 'react-native';

import { PrimaryText } from './text';

/** In the place of rows: that there are none, what brings some, or why they didn't come. */
export const EmptyText = ({ children = 'No data found' }: { children?: string }) => (
  <PrimaryText style={styles.text}>{children}</PrimaryText>
);

const styles = StyleSheet.create({ text: { textAlign: 'center', padding: 24 } });
