import * as ImagePicker from 'expo-image-picker';
import * as Location from 'expo-location';
import * as Notifications from 'expo-notifications';
import { PermissionsAndroid, Platform } from 'react-native';

const { CAMERA, POST_NOTIFICATIONS } = PermissionsAndroid.PERMISSIONS;

const ANDROID_13 = 33;

const ask = async (permission: Parameters<typeof PermissionsAndroid.request>[0]) =>
  PermissionsAndroid.request(permission);

const refused = () => false;

const isApproximate = ({ granted, android, ios }: Location.LocationPermissionResponse) =>
  granted && (android?.accuracy === 'coarse' || ios?.accuracy === 'reduced');

/**
 * An approximate position doesn't show where a visit took place, so it counts as a refusal. The
 * second request is for the position in the background, which the app doesn't declare: Android
 * refuses it without a question. An iPhone would ask, so the request isn't made there.
 */
async function requestLocation(): Promise<boolean> {
  const answer = await Location.requestForegroundPermissionsAsync();
  const precise = answer.granted && !isApproximate(answer);
  if (precise || !answer.canAskAgain || answer.ios) return precise;
  return (await Location.requestBackgroundPermissionsAsync()).granted;
}

async function requestCamera(): Promise<boolean> {
  if (Platform.OS === 'android') return (await ask(CAMERA)) === 'granted';
  return (await ImagePicker.requestCameraPermissionsAsync()).granted;
}

async function requestNotifications(): Promise<boolean> {
  if (Platform.OS === 'android') {
    return Platform.Version < ANDROID_13 || (await ask(POST_NOTIFICATIONS)) === 'granted';
  }
  const { granted, ios } = await Notifications.requestPermissionsAsync({
    ios: {
      allowAlert: true,
      allowSound: true,
      allowBadge: true,
      allowCriticalAlerts: true,
      allowProvisional: true,
    },
  });
  // iOS may deliver messages quietly before it asks the user. Expo doesn't count that as granted.
  return granted || ios?.status === Notifications.IosAuthorizationStatus.PROVISIONAL;
}

/** Whether messages are allowed; on iPhones with alerts, badges and sounds all on. */
async function checkNotifications(): Promise<boolean> {
  const { granted, ios } = await Notifications.getPermissionsAsync();
  if (!granted || Platform.OS === 'android') return granted;
  return [ios?.allowsAlert, ios?.allowsBadge, ios?.allowsSound].every((on) => on === true);
}

// A failing permission service counts as a refusal: no caller could do more with the failure.
export const requestLocationPermissions = () => requestLocation().catch(refused);
export const requestCameraPermission = () => requestCamera().catch(refused);
export const requestNotificationPermission = () => requestNotifications().catch(refused);
export const checkNotificationPermission = () => checkNotifications().catch(refused);

/**
 * Whether the app gets the position, but only an approximate one. Expo has no dialog that asks for
 * more on an iPhone: the user has to find the switch in the settings.
 */
export const lacksPreciseLocation = () =>
  Location.getForegroundPermissionsAsync().then(isApproximate).catch(refused);
