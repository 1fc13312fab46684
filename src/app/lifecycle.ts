import { useEffect, useEffectEvent, useRef } from 'react';
import { AppState, type AppStateStatus } from 'react-native';

import { renewToken } from '@/api/token';
import { getActiveRouteName, goBack, navigationRef } from '@/common/navigation';
import { toastRef } from '@/common/toast';
import { useBackHandler } from '@/common/use-back-handler';
import { getItem, removeItem, setItem } from '@/platform/key-value';
import { leaveApp, showSystemNotice } from '@/platform/leave-app';
import { logoutAbsent, LONGEST_AWAY_MS } from '@/session/sign-out';

const EXIT_PRESS_MS = 2000;
const START_SCREENS = ['Loginscreen', 'Dashboard'];
const EXIT_NOTICE = 'Press back again to exit';

/** On the two start screens a second back press leaves the app; elsewhere back goes back. */
export function useExitRule() {
  const lastPress = useRef(0);
  useBackHandler(true, () => {
    const root = navigationRef.getRootState();
    if (!root) return false;
    if (!START_SCREENS.includes(getActiveRouteName(root.routes[root.index]))) {
      if (!navigationRef.canGoBack()) return false;
      goBack();
      return true;
    }
    const now = Date.now();
    if (now - lastPress.current < EXIT_PRESS_MS) {
      leaveApp();
      return true;
    }
    lastPress.current = now;
    if (!showSystemNotice(EXIT_NOTICE)) {
      toastRef.current?.show({ text: EXIT_NOTICE, duration: EXIT_PRESS_MS });
    }
    return true;
  });
}

const LEFT_AT = 'backgroundTimestamp';

async function comeBack() {
  const leftAt = await getItem(LEFT_AT).catch(() => null);
  if (leftAt !== null && Date.now() - Number(leftAt) > LONGEST_AWAY_MS) {
    await logoutAbsent();
    return;
  }
  renewToken();
  await removeItem(LEFT_AT);
}

async function leave() {
  // Renew now: timers don't run while the phone sleeps, and the token must still be valid when the
  // user comes back.
  renewToken(LONGEST_AWAY_MS);
  await setItem(LEFT_AT, String(Date.now()));
}

/** More than `LONGEST_AWAY_MS` in the background ends the session; less than that never does. */
export function useBackgroundRule() {
  const last = useRef<AppStateStatus>('active');
  const change = useEffectEvent((state: AppStateStatus) => {
    // An iPhone is "inactive" for a moment on its way to the background.
    const leaving = last.current.includes('active') && state !== 'active';
    last.current = state;
    // If the storage fails, the user stays signed in: it is only unknown how long he was away.
    if (leaving) leave().catch(() => {});
    else if (state === 'active') comeBack().catch(() => {});
  });
  useEffect(() => {
    const subscription = AppState.addEventListener('change', change);
    return () => subscription.remove();
  }, []);
}
