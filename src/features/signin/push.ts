import { navigationRef, openByName } from '@/common/navigation';
import { requestPushAddress, showNotification, watchPush } from '@/platform/push';
import { saveSecret } from '@/platform/secure-store';
import type { PushRegistration } from '@/session/records';
import { closeLayers } from '@/ui/layers/overlay';

/** The records of a message may arrive as JSON texts. */
function recordOf(value: unknown): Record<string, unknown> {
  try {
    const record: unknown = typeof value === 'string' ? JSON.parse(value) : value;
    return typeof record === 'object' && record !== null ? { ...record } : {};
  } catch {
    return {};
  }
}

/** Push services send texts only. */
const isSet = (flag: unknown) => Boolean(flag) && flag !== 'false' && flag !== '0';

/**
 * What a tapped message opens, if it is one of the given routes. It says so itself, or in a record
 * `data` of its own. A message comes from outside: it may name a screen and a serial number, and
 * nothing else of it reaches the app.
 */
export function routeOf(message: unknown, routes: readonly string[]) {
  const told = recordOf(message);
  const { type, parent, hasParent, hasParams, params } = told.data ? recordOf(told.data) : told;
  if (typeof type !== 'string') return null;
  const name = isSet(hasParent) && parent ? String(parent) : type;
  if (!routes.includes(name)) return null;
  if (!isSet(hasParent)) return { name };
  if (!isSet(hasParams)) return { name, params: { screen: type } };
  const { upDateKey } = recordOf(params);
  const isSerial = typeof upDateKey === 'string' || typeof upDateKey === 'number';
  return { name, params: { screen: type, params: isSerial ? { upDateKey } : {} } };
}

/** Screens of sign-in that need nothing from an earlier one. */
const SIGN_IN_SCREENS = ['Loginscreen', 'Resetpassword', 'Registerscreen'];

const isSignedIn = () => {
  const root = navigationRef.getRootState();
  return root?.routes[root.index].name === 'App';
};

/** Leaves the phone's address for the signed-in area, which tells it to the service. */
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
 * Push messages, from the start of the app or a sign-out until the returned function is called. A
 * tapped one opens only what the user's own menu has: other apps can fake a tap.
 */
export function handleFCMNotification(ownPages: () => string[]): () => void {
  // A phone without an address gets no messages; everything else works.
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
