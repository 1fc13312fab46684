import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { dismissToast } from '@/common/toast';
import { useIsScreenFocused } from '@/common/use-is-screen-focused';
import { useNetwork } from '@/common/use-network';

import { ButtonOpacity } from './buttons';
import { EmptyText } from './empty-text';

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
  const inFront = useIsScreenFocused();
  useEffect(() => {
    // The toast has the same text. It must not stay over another screen, or over newer content.
    if (inFront) return () => dismissToast(failure);
    dismissToast(failure);
  }, [failure, inFront]);
  return (
    <View style={styles.retry}>
      <EmptyText>{failure}</EmptyText>
      <ButtonOpacity label="Try again" onPress={onPress} />
    </View>
  );
}

const styles = StyleSheet.create({
  // Room for the toast: at the foot of a sheet or a list it would lie over the button.
  retry: { alignItems: 'center', paddingBottom: 130 },
});
