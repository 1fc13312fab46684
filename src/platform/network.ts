import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';

import type { NetworkState } from './network-state';

const read = ({ isConnected, isInternetReachable }: NetInfoState): NetworkState => ({
  connected: isConnected === true,
  online: isConnected !== false && isInternetReachable !== false,
});

/** Reports the present state and every change. Returns the function that unsubscribes. */
export function watchNetwork(report: (state: NetworkState) => void): () => void {
  return NetInfo.addEventListener((state) => report(read(state)));
}
