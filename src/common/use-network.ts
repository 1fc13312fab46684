import { useEffect, useState } from 'react';

import { watchNetwork } from '@/platform/network';
import type { NetworkState } from '@/platform/network-state';

/** What the phone reports of its connection; null before the first report. */
export function useNetwork() {
  const [state, setState] = useState<NetworkState | null>(null);
  useEffect(() => watchNetwork(setState), []);
  return state;
}
