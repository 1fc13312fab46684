import { getData } from '@/api/client';
import { URLS } from '@/api/urls';
import { setItem } from '@/platform/key-value';

import { currentSession, storeTokens } from './token';

/** When it fails, the old token serves until the service refuses it. */
export async function refreshAccessToken() {
  const owner = currentSession();
  try {
    const { accessToken, ...user } = await getData<{ accessToken?: string }>(URLS.refreshTokenURL);
    if (owner !== currentSession()) return;
    if (accessToken) await storeTokens(accessToken);
    if (owner === currentSession()) await setItem('userInfo', JSON.stringify(user));
  } catch {
    // Nothing to tell the user: the next refused request signs him out.
  }
}
