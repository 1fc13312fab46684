import { getAccessToken, stopTokenRefresh } from '@/api/token';
import { resetAndNavigate } from '@/common/navigation';
import { closeNotice } from '@/common/notice';
import { toastRef } from '@/common/toast';
import { removeItem } from '@/platform/key-value';
import { clearFiles } from '@/platform/session-files';

const REASON_MS = 5000;

const ignoreFailure = () => {};

/** The user, and the phil record that is reserved for him: the next user must get neither. */
const OF_USER = ['userInfo', 'memCode'];

/** Forgets what an earlier session left on the phone. */
export function clearSession(others: string[] = []) {
  for (const key of [...OF_USER, ...others]) removeItem(key).catch(ignoreFailure);
  stopTokenRefresh().catch(ignoreFailure);
  clearFiles().catch(ignoreFailure);
  closeNotice();
}

/** The user's own sign-out. */
export function logout() {
  clearSession(['backgroundTimestamp', 'locationData']);
  resetAndNavigate('Auth');
}

/** Tells the user why he is back at the sign-in screen. */
const tellReason = (text: string) =>
  toastRef.current?.show({ type: 'error', text, duration: REASON_MS });

/** A user who was away for longer than this is signed out. */
export const LONGEST_AWAY_MS = 20 * 60_000;

/** The phone was left alone for too long. */
export async function logoutAbsent() {
  const token = await getAccessToken();
  logout();
  if (token) tellReason(`You were signed out after ${LONGEST_AWAY_MS / 60_000} minutes away.`);
}

/** The service answered 403 to the token. */
export function forceLogout() {
  clearSession();
  resetAndNavigate('Auth');
  tellReason('Your sign-in has expired. Please sign in again.');
}
