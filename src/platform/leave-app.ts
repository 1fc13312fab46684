import { BackHandler, Platform, ToastAndroid } from 'react-native';

export const leaveApp = () => BackHandler.exitApp();

/** Shows the platform's own short notice, or returns false where it has none. */
export function showSystemNotice(text: string): boolean {
  if (Platform.OS !== 'android') return false;
  ToastAndroid.show(text, ToastAndroid.SHORT);
  return true;
}
