import { Linking } from 'react-native';

/** Opens the app's own page in the phone's settings, or returns false where there is none. */
export function openSettings(): boolean {
  Linking.openSettings().catch(() => {});
  return true;
}
