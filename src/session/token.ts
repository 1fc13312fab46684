import { readSecret, removeSecret, saveSecret } from '@/platform/secure-store';

const ACCESS_TOKEN_SERVICE = 'JWTtoken';
const RENEW_BEFORE = 60_000;

/** A script timer set for longer than this fires at once. */
const LONGEST_TIMER = 2 ** 31 - 1;

let timer: ReturnType<typeof setTimeout> | undefined;
let renew: () => void = () => {};

/** Grows at every sign-out: what an earlier session asked for must not reach a later one. */
let session = 0;
export const currentSession = () => session;

/** Sets what runs a minute before the token expires. */
export const onTokenDue = (refresh: () => void) => {
  renew = refresh;
};

function expiryOf(token: string): number {
  const payload = token.split('.')[1].replace(/-/g, '+').replace(/_/g, '/');
  const padded = payload.padEnd(Math.ceil(payload.length / 4) * 4, '=');
  return JSON.parse(atob(padded)).exp * 1000;
}

/** Starts the one renewal timer. A token that expires within the minute gets none. */
function scheduleTokenRefresh(expiry: number) {
  const left = expiry - RENEW_BEFORE - Date.now();
  if (!(left > 0)) return;
  clearTimeout(timer);
  timer = setTimeout(
    () => (left > LONGEST_TIMER ? scheduleTokenRefresh(expiry) : renew()),
    Math.min(left, LONGEST_TIMER),
  );
}

/** Keeps the access token and plans its renewal; false when it can't be read or stored. */
export async function storeTokens(token: string): Promise<boolean> {
  const owner = session;
  try {
    const expiry = expiryOf(token);
    await saveSecret(ACCESS_TOKEN_SERVICE, token);
    if (owner === session) scheduleTokenRefresh(expiry);
    return true;
  } catch {
    return false;
  }
}

export const getAccessToken = (): Promise<string | null> =>
  readSecret(ACCESS_TOKEN_SERVICE).catch(() => null);

export async function stopTokenRefresh() {
  session += 1;
  clearTimeout(timer);
  await removeSecret(ACCESS_TOKEN_SERVICE);
}
