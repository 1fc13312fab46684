import type { NetworkState } from './network-state';

/** Reports the present state and every change. Returns the function that unsubscribes. */
export function watchNetwork(report: (state: NetworkState) => void): () => void {
  const read = () => report({ connected: navigator.onLine, online: navigator.onLine });
  read();
  window.addEventListener('online', read);
  window.addEventListener('offline', read);
  return () => {
    window.removeEventListener('online', read);
    window.removeEventListener('offline', read);
  };
}
