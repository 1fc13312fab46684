import { isOutcomeUnknown } from '@/api/api-error';
import { getData } from '@/api/client';
import { currentSession, scheduleTokenRefresh, storeTokens } from '@/api/token';
import { URLS } from '@/api/urls';
import { setItem } from '@/platform/key-value';

/** The session whose renewal is in flight. */
let renewing: number | null = null;

/**
 * Renews the token; `api/token.ts` decides when. After a failed renewal the old token is used until
 * the service refuses it.
 */
export async function refreshAccessToken() {
  const owner = currentSession();
  if (renewing === owner) return;
  renewing = owner;
  // Taken before the request: if the phone sleeps while the response is in flight, the token's
  // lifetime runs on.
  const askedAt = Date.now();
  try {
    const renewed = await getData<{ accessToken?: string } | undefined>(URLS.refreshTokenURL);
    if (!renewed || owner !== currentSession()) return;
    const { accessToken, ...user } = renewed;
    if (accessToken) await storeTokens(accessToken, askedAt);
    if (owner === currentSession()) await setItem('userInfo', JSON.stringify(user));
  } catch (error) {
    // Nothing to tell the user: the next refused request signs him out.
    if (isOutcomeUnknown(error) && owner === currentSession()) scheduleTokenRefresh();
  } finally {
    if (renewing === owner) renewing = null;
  }
}
