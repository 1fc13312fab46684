import { readSecret, removeSecret, saveSecret } from '@/platform/secure-store';

const ACCESS_TOKEN_SERVICE = 'JWTtoken';
const RENEW_BEFORE = 60_000;
const TRY_AGAIN_AFTER = 10_000;

/** A script timer set for longer than this fires at once. */
const LONGEST_TIMER = 2 ** 31 - 1;

let timer: ReturnType<typeof setTimeout> | undefined;
let renew: () => void = () => {};
let refused: () => void = () => {};

/** When the present token came, and how long after that it is to be renewed. */
const NO_PLAN = { from: 0, wait: NaN };
let plan = NO_PLAN;

/** Grows at every sign-out: what an earlier session asked for must not reach a later one. */
let session = 0;
export const currentSession = () => session;

/** Sets what renews the token a minute before it expires. */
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

/** Milliseconds until the token is due for renewal; none after the phone's clock was set back. */
function timeLeft() {
  const passed = Date.now() - plan.from;
  return passed < 0 ? 0 : plan.wait - passed;
}

/** Starts the one renewal timer. A token that expires within the minute gets none. */
function scheduleTokenRefresh() {
  const left = timeLeft();
  if (!(left > 0)) return;
  clearTimeout(timer);
  timer = setTimeout(
    () => (left > LONGEST_TIMER ? scheduleTokenRefresh() : renew()),
    Math.min(left, LONGEST_TIMER),
  );
}

/**
 * Renews the token now if it is due within the given time. Call it when the app comes back: timers
 * stand still while a phone sleeps.
 */
export function renewToken(within = 0) {
  if (timeLeft() <= within) renew();
  else scheduleTokenRefresh();
}

/** For a renewal that got no answer: the present token serves for a last minute. */
export function renewTokenAgain() {
  const left = timeLeft();
  if (!(left <= 0 && left > -RENEW_BEFORE)) return;
  clearTimeout(timer);
  timer = setTimeout(() => renew(), TRY_AGAIN_AFTER);
}

/**
 * Keeps the access token, whose life began at `from`, and plans its renewal; false when it can't be
 * read or stored.
 */
export async function storeTokens(token: string, from = Date.now()): Promise<boolean> {
  const owner = session;
  try {
    const wait = lifeOf(token) - RENEW_BEFORE;
    await saveSecret(ACCESS_TOKEN_SERVICE, token);
    if (owner === session) {
      plan = { from, wait };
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
  plan = NO_PLAN;
  clearTimeout(timer);
  await removeSecret(ACCESS_TOKEN_SERVICE);
}
