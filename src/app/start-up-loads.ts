import { useEffect, useEffectEvent } from 'react';
import { Platform } from 'react-native';

import type { Answer } from '@/api/answers';
import { getAPI, getData, postAPI } from '@/api/client';
import { reportFailure } from '@/api/failures';
import { URLS } from '@/api/urls';
import { readSecret } from '@/platform/secure-store';
import { useSession } from '@/session/context';
import { getLocation } from '@/session/location';
import type { AddressAttribute } from '@/session/records';

/** Tells the service where to send push messages; the sign-in screen left the address. */
async function registerPush() {
  if (Platform.OS !== 'android') return;
  const registration = await readSecret('notificationPayload');
  if (registration) await postAPI(URLS.saveFcmToken, { body: registration }).catch(() => {});
}

/**
 * What the whole session needs from the service. Each load fails alone. What is still under way at
 * sign-out is dropped: it must not reach the next user.
 */
export function useStartUpLoads() {
  const session = useSession();

  const start = useEffectEvent((signal: AbortSignal) => {
    const load = async <Data>(url: string, keep: (data: Data) => void) =>
      keep(await getData<Data>(url, { signal }));

    const loads = [
      load(URLS.fetchProfileURL, session.setUserInfo),
      load(URLS.RefreshDateURL, session.setRefreshdate),
      getLocation(),
      registerPush(),
      load(URLS.cataLogueURL, session.setCataLogue),
    ];
    const { renderMenuFromPermissionV3: menu } = session;
    if (menu.some(({ labelName }) => labelName === 'Oblate Register')) {
      const rules = getAPI<Answer<AddressAttribute[]>>(URLS.fetchAttributes, { signal });
      loads.push(rules.then((answer) => session.setAttributesDetails(answer?.data ?? [])));
    }
    loads.forEach((step) => step.catch((error) => reportFailure(error)));
  });

  useEffect(() => {
    const leaving = new AbortController();
    start(leaving.signal);
    return () => leaving.abort();
  }, []);
}
