import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { endToast } from '@/common/toast';
import { LayerIsOpen } from '@/common/use-back-handler';
import { useNetwork } from '@/common/use-network';

import { ButtonOpacity } from './buttons';
import { EmptyText } from './empty-text';
import { useCovered } from './layers/overlay';

type Props = { failure: string; onPress: () => void };

/**
 * The error and a retry button, in the place of what failed to load. It retries by itself once the
 * phone is back online.
 */
export function Retry({ failure, onPress }: Props) {
  const online = useNetwork()?.online;
  const wasOffline = useRef(false);
  const tryAgain = useEffectEvent(onPress);
  useEffect(() => {
    if (online && wasOffline.current) tryAgain();
    wasOffline.current = online === false;
  }, [online]);
  const inLayer = useContext(LayerIsOpen) !== undefined;
  const seen = !useCovered() || inLayer;
  useEffect(() => {
    // The toast would say the same, but below an open filter nobody reads this.
    if (seen) endToast(failure);
  }, [failure, seen]);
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
