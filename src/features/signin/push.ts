import { navigationRef, openByName } from '@/common/navigation';
import { requestPushAddress, showNotification, watchPush } from '@/platform/push';
import { saveSecret } from '@/platform/secure-store';
import type { PushRegistration } from '@/session/records';
import { closeLayers } from '@/ui/layers/overlay';

/** Push services may deliver nested objects as JSON strings. */
function recordOf(value: unknown): Record<string, unknown> {
  try {
    const record: unknown = typeof value === 'string' ? JSON.parse(value) : value;
    return typeof record === 'object' && record !== null ? { ...record } : {};
  } catch {
    return {};
  }
}

/** Push services deliver booleans as strings. */
const isSet = (flag: unknown) => Boolean(flag) && flag !== 'false' && flag !== '0';

/**
 * The route that a tapped message opens, if it is one of `routes`. The message names it at the top
 * level or in `data`. It is untrusted input: only the screen and a serial number are taken from it.
 */
export function routeOf(message: unknown, routes: readonly string[]) {
  const record = recordOf(message);
  const { type, parent, hasParent, hasParams, params } = record.data
    ? recordOf(record.data)
    : record;
  if (typeof type !== 'string') return null;
  const name = isSet(hasParent) && parent ? String(parent) : type;
  if (!routes.includes(name)) return null;
  if (!isSet(hasParent)) return { name };
  if (!isSet(hasParams)) return { name, params: { screen: type } };
  const { upDateKey } = recordOf(params);
  const isSerial = typeof upDateKey === 'string' || typeof upDateKey === 'number';
  return { name, params: { screen: type, params: isSerial ? { upDateKey } : {} } };
}

/** Sign-in screens that need no data from an earlier screen. */
const SIGN_IN_SCREENS = ['Loginscreen', 'Resetpassword', 'Registerscreen'];

const isSignedIn = () => {
  const root = navigationRef.getRootState();
  return root?.routes[root.index].name === 'App';
};

/** Stores the push token. The app sends it to the service after sign-in. */
async function registerPhone() {
  const address = await requestPushAddress();
  if (!address) return;
  const registration: PushRegistration = {
    device_id: address.device,
    token_id: address.token,
    platform: address.platform,
  };
  await saveSecret('notificationPayload', JSON.stringify(registration));
}

/**
 * Subscribes to push messages, and returns the function that unsubscribes. Other apps can fake a
 * tap, so it only opens pages of the user's own menu.
 */
export function handleFCMNotification(ownPages: () => string[]): () => void {
  // Without a push token there are no messages, but everything else works.
  registerPhone().catch(() => {});
  return watchPush({
    onMessage: (message) => {
      showNotification(message).catch(() => {});
    },
    onTap: (data) => {
      const route = routeOf(data, isSignedIn() ? ownPages() : SIGN_IN_SCREENS);
      if (!route) return;
      closeLayers();
      openByName(route.name, route.params);
    },
  });
}
