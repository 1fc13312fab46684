import { BackHandler } from 'react-native';

/**
 * Listens to the back button until the returned function is called. The newest listener is asked
 * first; one that returns true ends the press. `layer` marks what Escape closes in a browser.
 */
export function onBack(handler: () => boolean, _options?: { layer?: boolean }): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
}
