import { dataOf, type Answer } from '@/api/answers';
import { getAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import { setItem } from '@/platform/key-value';

import { currentSession, storeTokens } from './token';

/** When it fails, the old token serves until the service refuses it. */
export async function refreshAccessToken() {
  const owner = currentSession();
  try {
    const answer = await getAPI<Answer<{ accessToken?: string }>>(URLS.refreshTokenURL);
    const { accessToken, ...user } = dataOf(answer);
    if (owner !== currentSession()) return;
    if (accessToken) await storeTokens(accessToken);
    if (owner === currentSession()) await setItem('userInfo', JSON.stringify(user));
  } catch {
    // Nothing to tell the user: the next refused request signs him out.
  }
}
