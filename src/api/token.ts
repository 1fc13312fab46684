import { readSecret, removeSecret, saveSecret } from '@/platform/secure-store';

const ACCESS_TOKEN_SERVICE = 'JWTtoken';
/**
 * The safety margin before expiry. A token that lives no longer than this is used without renewal.
 */
const LAST_MINUTE = 60_000;
const TRY_AGAIN_AFTER = 30_000;

/** `setTimeout` overflows above this and fires at once. */
const LONGEST_TIMER = 2 ** 31 - 1;

let timer: ReturnType<typeof setTimeout> | undefined;
let renew: () => void = () => {};
let refused: () => void = () => {};

/** The time from which the present token's life counts, and its lifetime in milliseconds. */
const NO_TOKEN = { from: 0, life: NaN };
let present = NO_TOKEN;

/**
 * Grows at every sign-out, to recognize stale responses: a request of an earlier session must not
 * affect a later one.
 */
let session = 0;
export const currentSession = () => session;

/** A callback, because this folder may not import `session`. */
export const onTokenDue = (refresh: () => void) => {
  renew = refresh;
};

/** Registers what runs when the service answers 403 to the present token. */
export const onTokenRefused = (end: () => void) => {
  refused = end;
};
export const tokenRefused = () => refused();

/**
 * The lifetime of a JWT in milliseconds. The phone's clock may be wrong, so it is used only for a
 * token without `iat`.
 */
function lifeOf(token: string): number {
  const payload = token.split('.')[1].replace(/-/g, '+').replace(/_/g, '/');
  const padded = payload.padEnd(Math.ceil(payload.length / 4) * 4, '=');
  const { exp, iat = Date.now() / 1000 } = JSON.parse(atob(padded));
  return (exp - iat) * 1000;
}

const passed = () => Date.now() - present.from;

/**
 * Milliseconds until the token is due for renewal; 0 after the phone's clock was set back. The
 * token is due at half its lifetime, which leaves the other half to find a connection, or earlier
 * if it would expire while the user is away.
 */
function timeLeft(away = 0) {
  const { life } = present;
  return passed() < 0 ? 0 : Math.min(life / 2, life - LAST_MINUTE - away) - passed();
}

/**
 * Sets the single renewal timer. After a failed renewal it schedules the retry, as long as the
 * token is valid.
 */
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
 * Renews the token if it is due, or would expire while the user is away for `away` milliseconds.
 * Call it when the app returns to the foreground: timers don't run while a phone sleeps.
 */
export function renewToken(away = 0) {
  if (timeLeft(away) <= 0) renew();
  else scheduleTokenRefresh();
}

/**
 * Stores the access token, whose life counts from `from`, and schedules its renewal; false when it
 * is malformed or can't be stored.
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
