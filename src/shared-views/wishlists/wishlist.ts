export type Wishlist = {
  id: string | number;
  title: string;
  /** Nothing can be added: it isn't offered, but its name is taken. */
  locked?: boolean;
};

/**
 * Why a name can't be used, and what happens to it. Without a text the name is silently not sent.
 */
export type Refusal = { text?: string; empties?: boolean; closes?: boolean };

/** How wishlists of one kind are made. Each function gets the name as it was typed. */
export type CreateWishlistOptions = {
  /** The query key of `load`: rows with the same key share their cached wishlists. */
  listKey: readonly unknown[];
  /** All wishlists among which the new one will be. */
  load: (signal: AbortSignal) => Promise<Wishlist[]>;
  /** Gives what the service says to it. */
  create: (typed: string) => Promise<string>;
  /** Looks at a name before it is sent. */
  refuse?: (
    typed: string,
    others: readonly Wishlist[],
  ) => Refusal | undefined | Promise<Refusal | undefined>;
  /** What can be typed; the signs of `isWishlistName` unless told otherwise. */
  accepts?: (typed: string) => boolean;
  closesOnFailure?: boolean;
};

/** Where a row's wishlists are, and how it gets into one. */
export type WishlistSource = CreateWishlistOptions & {
  /** Gives what the service says to it. */
  add: (wishlist: Wishlist) => Promise<string>;
};

const NAME = /^[A-Za-z0-9\-_@(),+\s]*$/;

/** Whether a name holds only what the service takes in most wishlists. */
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
