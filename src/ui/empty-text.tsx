import { StyleSheet } from 'react-native';

import { PrimaryText } from './text';

/** In place of a list's rows: says that there are none, how to get some, or why loading failed. */
export const EmptyText = ({ children = 'No data found' }: { children?: string }) => (
  <PrimaryText style={styles.text}>{children}</PrimaryText>
);

const styles = StyleSheet.create({ text: { textAlign: 'center', padding: 24 } });
