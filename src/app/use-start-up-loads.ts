import { useEffect, useEffectEvent } from 'react';
import { Platform } from 'react-native';

import { postAPI } from '@/api/client';
import { reportFailure } from '@/api/failures';
import { URLS } from '@/api/urls';
import { useNetwork } from '@/common/use-network';
import { readSecret } from '@/platform/secure-store';
import { useSession } from '@/session/context';
import { getLocation } from '@/session/location';
import { retryStartUpData, useStartUpData, type StartUpPart } from '@/session/start-up-data';

/** Tells the service where to send push messages. The sign-in screen has stored the address. */
async function registerPush() {
  if (Platform.OS !== 'android') return;
  const registration = await readSecret('notificationPayload');
  if (registration) await postAPI(URLS.saveFcmToken, { body: registration }).catch(() => {});
}

const always: StartUpPart[] = ['profile', 'settings', 'statuses'];

/** Runs once at each sign-in. Start-up data that didn't load is retried once back online. */
export function useStartUpLoads() {
  const { renderMenuFromPermissionV3: menu, forgetUser } = useSession();
  const registersOblates = menu.some(({ labelName }) => labelName === 'Oblate Register');
  useStartUpData(registersOblates ? [...always, 'addressRules'] : always);

  useEffect(() => {
    getLocation().catch((error) => reportFailure(error));
    registerPush().catch((error) => reportFailure(error));
  }, []);

  // At unmount, not at the sign-out itself: the closing screens re-render once more, and would
  // refetch without a token.
  const forget = useEffectEvent(forgetUser);
  useEffect(() => () => forget(), []);

  const online = useNetwork()?.online;
  useEffect(() => {
    if (online) retryStartUpData();
  }, [online]);
}
