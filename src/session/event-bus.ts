/** What the wishlist, visit and defaulter lists tell each other, so that none shows old rows. */
export const STAGNANT_ACTION = {
  ADD_WISHLIST: 0,
  REMOVE_WISHLIST_ITEM: 1,
  REMOVE_FAVORITE: 2,
  ADD_VISIT: 3,
  DELETE_WISHLIST: 4,
  TOGGLE_SELECT: 5,
  TOGGLE_SELECT_ALL: 6,
  HAS_PINNED: 7,
  RENAME_WISHLIST: 8,
} as const;

type Serial = string | number;
type WishlistId = string | number;

export type ListenerAction =
  | {
      type: typeof STAGNANT_ACTION.ADD_WISHLIST;
      payload: { slNo: Serial; id: WishlistId };
    }
  | {
      type:
        | typeof STAGNANT_ACTION.REMOVE_WISHLIST_ITEM
        | typeof STAGNANT_ACTION.REMOVE_FAVORITE
        | typeof STAGNANT_ACTION.ADD_VISIT;
      payload: Serial;
    }
  | {
      type: typeof STAGNANT_ACTION.DELETE_WISHLIST | typeof STAGNANT_ACTION.HAS_PINNED;
      payload: { id: WishlistId };
    }
  | { type: typeof STAGNANT_ACTION.TOGGLE_SELECT; payload: number }
  | { type: typeof STAGNANT_ACTION.TOGGLE_SELECT_ALL; payload: boolean }
  | {
      type: typeof STAGNANT_ACTION.RENAME_WISHLIST;
      payload: { id: WishlistId; title: string };
    };

type Listener = (action: ListenerAction) => void;

let listeners: Listener[] = [];

/** Adds a listener and returns its remover. */
export function registerListener(listener: Listener): () => void {
  listeners = [...listeners, listener];
  return () => {
    listeners = listeners.filter((other) => other !== listener);
  };
}

/** Calls every listener at once, in the order in which they registered. */
export function dispatchAction(action: ListenerAction) {
  listeners.forEach((listener) => listener(action));
}
