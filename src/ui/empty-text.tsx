import { StyleSheet } from 'react-native';

import { PrimaryText } from './text';

/**
 * The empty state of a list: that there are no rows, what brings some, or why they failed to load.
 */
export const EmptyText = ({ children = 'No data found' }: { children?: string }) => (
  <PrimaryText style={styles.text}>{children}</PrimaryText>
);

const styles = StyleSheet.create({ text: { textAlign: 'center', padding: 24 } });
