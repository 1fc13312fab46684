import { useEffect, useEffectEvent, useRef } from 'react';
import { AppState, type AppStateStatus } from 'react-native';

import { getActiveRouteName, goBack, navigationRef } from '@/common/navigation';
import { toastRef } from '@/common/toast';
import { useBackHandler } from '@/common/use-back-handler';
import { getItem, removeItem, setItem } from '@/platform/key-value';
import { leaveApp, showSystemNotice } from '@/platform/leave-app';
import { logout } from '@/session/sign-out';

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

const LONGEST_AWAY_MS = 1_200_000;
const LEFT_AT = 'backgroundTimestamp';

async function comeBack() {
  const leftAt = await getItem(LEFT_AT);
  if (leftAt === null) return;
  if (Date.now() - Number(leftAt) > LONGEST_AWAY_MS) logout();
  else await removeItem(LEFT_AT);
}

/** More than twenty minutes in the background end the session. */
export function useBackgroundRule() {
  const last = useRef<AppStateStatus>('active');
  const change = useEffectEvent(async (state: AppStateStatus) => {
    try {
      if (last.current.includes('active') && state !== 'active') {
        await setItem(LEFT_AT, String(Date.now()));
      }
      if (state === 'active') await comeBack();
      last.current = state;
    } catch {
      // Without the store nothing is known of the time away.
    }
  });
  useEffect(() => {
    const subscription = AppState.addEventListener('change', change);
    return () => subscription.remove();
  }, []);
}
