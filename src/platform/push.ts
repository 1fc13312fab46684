import * as Application from 'expo-application';
import * as Notifications from 'expo-notifications';
import { Platform } from 'react-native';

import { requestNotificationPermission } from './permissions';
import type { PushAddress, PushMessage, PushWatch } from './push-message';

const CHANNEL = 'com.tarnwick.kxworks';
const CHANNEL_NAME = 'KXWorks andriod Channel';

/** Where push messages reach this phone; null when the user refuses them. */
export async function requestPushAddress(): Promise<PushAddress | null> {
  if (!(await requestNotificationPermission())) return null;
  const { data: token } = await Notifications.getDevicePushTokenAsync();
  const onAndroid = Platform.OS === 'android';
  const device = onAndroid
    ? Application.getAndroidId()
    : await Application.getIosIdForVendorAsync();
  return device ? { device, token, platform: onAndroid ? 'android' : 'ios' } : null;
}

/** Shows a notice of the app's own. */
export async function showNotification({ title, body, data }: PushMessage) {
  await Notifications.scheduleNotificationAsync({
    content: { title, body, data },
    trigger: { channelId: CHANNEL },
  });
}

const isPush = ({ request }: Notifications.Notification) =>
  (request.trigger as { type?: string } | null)?.type === 'push';

/** Reports messages and taps until the returned function is called. */
export function watchPush({ onMessage, onTap }: PushWatch): () => void {
  Notifications.setNotificationChannelAsync(CHANNEL, {
    name: CHANNEL_NAME,
    description: CHANNEL_NAME,
    importance: Notifications.AndroidImportance.HIGH,
    enableVibrate: true,
  }).catch(() => {});

  // While the app is open the system shows only the app's own notices.
  Notifications.setNotificationHandler({
    handleNotification: async (notification) => {
      const shown = !isPush(notification);
      return {
        shouldShowBanner: shown,
        shouldShowList: shown,
        shouldPlaySound: shown,
        shouldSetBadge: false,
      };
    },
  });

  const listeners = [
    Notifications.addNotificationReceivedListener((notification) => {
      const { title, body, data = {} } = notification.request.content;
      if (Platform.OS === 'android' && isPush(notification)) onMessage({ title, body, data });
    }),
    Notifications.addNotificationResponseReceivedListener(({ notification }) =>
      onTap(notification.request.content.data),
    ),
  ];
  return () => listeners.forEach((listener) => listener.remove());
}
