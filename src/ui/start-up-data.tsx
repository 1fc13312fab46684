import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { retryStartUpData, useStartUpData, type StartUpPart } from '@/session/start-up-data';

import { Retry } from './retry';
import { SkeletonCards } from './skeleton';

type Props = { needs: readonly StartUpPart[]; children: ReactNode };

/** Goes around a screen's body that needs some of the data loaded at sign-in. */
export function StartUpData({ needs, children }: Props) {
  const { ready, failure } = useStartUpData(needs);
  if (ready) return children;
  return (
    <View style={styles.page}>
      {failure ? <Retry failure={failure} onPress={retryStartUpData} /> : <SkeletonCards />}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, padding: 20 } });
