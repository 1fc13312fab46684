/**
 * Events between the wishlist, visit and defaulter lists, so that none keeps stale rows after a
 * write on another screen.
 */
export const STAGNANT_ACTION = {
  ADD_VISIT: 3,
  DELETE_WISHLIST: 4,
} as const;

/** Tells the list of users whether a user is active and may sign in. */
export const USER_CHANGED = 9;

/** The signed-in user has reached a member, whom no list may offer to reach again. */
export const MEMBER_REACHED = 10;

/** A phil record was closed or moved: any other open question about it would file it twice. */
export const PHIL_RECORD_CLOSED = 11;

/** A wishlist was created in `listKey`: an open dialog with the same name would create it twice. */
export const WISHLIST_CREATED = 12;

type Serial = string | number;
type WishlistId = string | number;
/** As the service sends it. */
type Flag = number | string | null;

type Payloads = {
  [STAGNANT_ACTION.ADD_VISIT]: Serial;
  [STAGNANT_ACTION.DELETE_WISHLIST]: WishlistId;
  [MEMBER_REACHED]: Serial;
  [PHIL_RECORD_CLOSED]: number;
  [WISHLIST_CREATED]: { title: string; listKey: readonly unknown[] };
  [USER_CHANGED]: { id: string | number; verified?: Flag; blocked?: Flag };
};

export type ListenerAction<Type extends keyof Payloads = keyof Payloads> = {
  [Each in Type]: { type: Each; payload: Payloads[Each] };
}[Type];

type Listener = (action: ListenerAction) => void;

let listeners: Listener[] = [];

/** Returns the function that unsubscribes. */
export function registerListener(listener: Listener): () => void {
  listeners = [...listeners, listener];
  return () => {
    listeners = listeners.filter((other) => other !== listener);
  };
}

/** Synchronous: listeners run before it returns, in the order in which they registered. */
export function dispatchAction(action: ListenerAction) {
  listeners.forEach((listener) => listener(action));
}
