import { StyleSheet, View } from 'react-native';

import { ButtonOpacity } from './buttons';
import { EmptyText } from './empty-text';

type Props = { failure: string; onPress: () => void };

/** In the place of what didn't come: why, and another try. */
export const Retry = ({ failure, onPress }: Props) => (
  <View style={styles.retry}>
    <EmptyText>{failure}</EmptyText>
    <ButtonOpacity label="Try again" onPress={onPress} />
  </View>
);

const styles = StyleSheet.create({
  retry: { alignItems: 'center' },
});
