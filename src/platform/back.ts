import { BackHandler } from 'react-native';

/**
 * Listens to the back button; returns the function that unsubscribes. The newest listener runs
 * first, and returning true ends the press. `layer` marks what Escape closes in a browser.
 */
export function onBack(handler: () => boolean, _options?: { layer?: boolean }): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
}
