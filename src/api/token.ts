import { readSecret, removeSecret, saveSecret } from '@/platform/secure-store';

const ACCESS_TOKEN_SERVICE = 'JWTtoken';
/** Too late to begin a renewal in. A token that has nothing else is only used up. */
const LAST_MINUTE = 60_000;
const TRY_AGAIN_AFTER = 30_000;

/** A script timer set for longer than this fires at once. */
const LONGEST_TIMER = 2 ** 31 - 1;

let timer: ReturnType<typeof setTimeout> | undefined;
let renew: () => void = () => {};
let refused: () => void = () => {};

/** When the life of the present token began, and how long it is. */
const NO_TOKEN = { from: 0, life: NaN };
let present = NO_TOKEN;

/** Grows at every sign-out: what an earlier session asked for must not reach a later one. */
let session = 0;
export const currentSession = () => session;

/** Sets what renews the token. */
export const onTokenDue = (refresh: () => void) => {
  renew = refresh;
};

/** Sets what follows when the service refuses the token in force. */
export const onTokenRefused = (end: () => void) => {
  refused = end;
};
export const tokenRefused = () => refused();

/**
 * The milliseconds a token lasts. Only one that doesn't say when it was made is held against the
 * phone's clock, which may be wrong.
 */
function lifeOf(token: string): number {
  const payload = token.split('.')[1].replace(/-/g, '+').replace(/_/g, '/');
  const padded = payload.padEnd(Math.ceil(payload.length / 4) * 4, '=');
  const { exp, iat = Date.now() / 1000 } = JSON.parse(atob(padded));
  return (exp - iat) * 1000;
}

const passed = () => Date.now() - present.from;

/**
 * Milliseconds until the token is due for renewal; none after the phone's clock was set back. That is at
 * half its life, so that a phone has the other half to find a connection, or earlier if it wouldn't
 * outlast the time that the user may be away.
 */
function timeLeft(away = 0) {
  const { life } = present;
  return passed() < 0 ? 0 : Math.min(life / 2, life - LAST_MINUTE - away) - passed();
}

/** Starts the one renewal timer, also for a further try as long as the token lasts. */
export function scheduleTokenRefresh() {
  const wait = Math.max(timeLeft(), TRY_AGAIN_AFTER);
  if (!(passed() + wait < present.life)) return;
  clearTimeout(timer);
  timer = setTimeout(
    () => (wait > LONGEST_TIMER ? scheduleTokenRefresh() : renew()),
    Math.min(wait, LONGEST_TIMER),
  );
}

/**
 * Renews the token now if it is due, and before the user leaves for so long. Call it when the app comes
 * back: timers stand still while a phone sleeps.
 */
export function renewToken(away = 0) {
  if (timeLeft(away) <= 0) renew();
  else scheduleTokenRefresh();
}

/**
 * Keeps the access token, whose life began at `from`, and plans its renewal; false when it can't be
 * read or stored.
 */
export async function storeTokens(token: string, from = Date.now()): Promise<boolean> {
  const owner = session;
  try {
    const life = lifeOf(token);
    await saveSecret(ACCESS_TOKEN_SERVICE, token);
    if (owner === session) {
      present = life > LAST_MINUTE ? { from, life } : NO_TOKEN;
      scheduleTokenRefresh();
    }
    return true;
  } catch {
    return false;
  }
}

export const getAccessToken = (): Promise<string | null> =>
  readSecret(ACCESS_TOKEN_SERVICE).catch(() => null);

export async function stopTokenRefresh() {
  session += 1;
  present = NO_TOKEN;
  clearTimeout(timer);
  await removeSecret(ACCESS_TOKEN_SERVICE);
}
