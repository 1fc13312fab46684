import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { endToast } from '@/common/toast';
import { useNetwork } from '@/common/use-network';

import { ButtonOpacity } from './buttons';
import { EmptyText } from './empty-text';

type Props = { failure: string; onPress: () => void };

/**
 * In the place of what didn't come: why, and another try. It follows by itself once the phone is
 * online again.
 */
export function Retry({ failure, onPress }: Props) {
  const online = useNetwork()?.online;
  const wasOffline = useRef(false);
  const tryAgain = useEffectEvent(onPress);
  useEffect(() => {
    if (online && wasOffline.current) tryAgain();
    wasOffline.current = online === false;
  }, [online]);
  // The toast would say the same.
  useEffect(() => endToast(failure), [failure]);
  return (
    <View style={styles.retry}>
      <EmptyText>{failure}</EmptyText>
      <ButtonOpacity label="Try again" onPress={onPress} />
    </View>
  );
}

const styles = StyleSheet.create({
  retry: { alignItems: 'center' },
});
