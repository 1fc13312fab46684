import { clearAllCache } from '@/api/query-client';
import { navigate, resetAndNavigate } from '@/common/navigation';
import { removeItem } from '@/platform/key-value';

import { stopTokenRefresh } from './token';

const GUARD_MS = 1000;

const ignoreFailure = () => {};

/** Forgets what an earlier session left on the phone. */
export function clearSession(keys: string[]) {
  for (const key of keys) removeItem(key).catch(ignoreFailure);
  stopTokenRefresh().catch(ignoreFailure);
}

/** The user's own sign-out, also after a long time in the background. */
export function logout() {
  clearSession(['userInfo', 'backgroundTimestamp', 'locationData']);
  resetAndNavigate('Auth');
  clearAllCache();
}

let signingOut = false;

/** The service refused the token. A burst of refused requests signs out once. */
export async function forceLogout() {
  if (signingOut) return;
  signingOut = true;
  await removeItem('userInfo').catch(ignoreFailure);
  stopTokenRefresh().catch(ignoreFailure);
  navigate('Auth');
  setTimeout(() => {
    signingOut = false;
  }, GUARD_MS);
}
