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

type PushTrigger = { type?: string; payload?: Record<string, unknown> };
const triggerOf = ({ request }: Notifications.Notification) =>
  request.trigger as PushTrigger | null;

const isPush = (notification: Notifications.Notification) =>
  triggerOf(notification)?.type === 'push';

/**
 * The data of a message. On iPhones the library looks for them only where Expo's own push service
 * puts them (`serializedNotificationData`), but the trigger has everything that was sent.
 */
const dataOf = (notification: Notifications.Notification) =>
  notification.request.content.data ?? triggerOf(notification)?.payload ?? {};

/** Reports messages and taps. Returns the function that unsubscribes. */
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
      const { title, body } = notification.request.content;
      const message = { title, body, data: dataOf(notification) };
      if (Platform.OS === 'android' && isPush(notification)) onMessage(message);
    }),
    Notifications.addNotificationResponseReceivedListener(({ notification }) =>
      onTap(dataOf(notification)),
    ),
  ];
  return () => listeners.forEach((listener) => listener.remove());
}
