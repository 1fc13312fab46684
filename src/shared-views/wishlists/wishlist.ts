export type Wishlist = {
  id: string | number;
  title: string;
  /** Nothing can be added to it. It isn't offered, but its name is taken. */
  locked?: boolean;
};

/**
 * Why a name can't be used, and whether the field is emptied or the dialog closed. Without a text
 * the user isn't told.
 */
export type Refusal = { text?: string; empties?: boolean; closes?: boolean };

/** How wishlists of one kind are made. Each function gets the name as it was typed. */
export type CreateWishlistOptions = {
  /** The query key of `load`: rows with the same key share their cached wishlists. */
  listKey: readonly unknown[];
  /** Loads the list in which the new wishlist will be. */
  load: (signal: AbortSignal) => Promise<Wishlist[]>;
  /** Returns the service's message. */
  create: (typed: string) => Promise<string>;
  /** Checks a name before it is sent. */
  refuse?: (
    typed: string,
    others: readonly Wishlist[],
  ) => Refusal | undefined | Promise<Refusal | undefined>;
  /** Whether a text can be typed. Default: `isWishlistName`. */
  accepts?: (typed: string) => boolean;
  closesOnFailure?: boolean;
};

/** The wishlists of a row, and how it is put into one. */
export type WishlistSource = CreateWishlistOptions & {
  /** Returns the service's message. */
  add: (wishlist: Wishlist) => Promise<string>;
};

const NAME = /^[A-Za-z0-9\-_@(),+\s]*$/;

/** Whether a name has only characters that the service accepts for most wishlists. */
export const isWishlistName = (text: string) => NAME.test(text);

/** Whether a wishlist has the name already. Blanks around it don't count. */
export function isTaken(
  typed: string,
  others: readonly Wishlist[],
  { anyCase = false }: { anyCase?: boolean } = {},
) {
  const plain = (name: string) => (anyCase ? name.trim().toLowerCase() : name.trim());
  return others.some(({ title }) => plain(title) === plain(typed));
}
