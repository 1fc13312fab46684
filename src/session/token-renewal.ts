import type { ApiError } from '@/api/api-error';
import { getData } from '@/api/client';
import { currentSession, renewTokenAgain, storeTokens } from '@/api/token';
import { URLS } from '@/api/urls';
import { setItem } from '@/platform/key-value';

/** The session whose renewal is under way. */
let renewing: number | null = null;

/** When the service doesn't renew it, the old token serves until it is refused. */
export async function refreshAccessToken() {
  const owner = currentSession();
  if (renewing === owner) return;
  renewing = owner;
  // The answer may lie in a phone that sleeps, while the token's life goes on.
  const askedAt = Date.now();
  try {
    const { accessToken, ...user } = await getData<{ accessToken?: string }>(URLS.refreshTokenURL);
    if (owner !== currentSession()) return;
    if (accessToken) await storeTokens(accessToken, askedAt);
    if (owner === currentSession()) await setItem('userInfo', JSON.stringify(user));
  } catch (error) {
    // Nothing to tell the user: the next refused request signs him out.
    const { isNetworkError } = error as Partial<ApiError>;
    if (isNetworkError && owner === currentSession()) renewTokenAgain();
  } finally {
    if (renewing === owner) renewing = null;
  }
}
