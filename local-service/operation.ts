import type { Store } from './store';
import type { User } from './users';

export type Call = {
  store: Store;
  /** The signed-in user. Operations that need no sign-in may be called without one. */
  user: User;
  /** Variables of the path. */
  path: Record<string, string>;
  // Untyped: the app sends what its screens build, and an operation reads only what it knows.
  query: Record<string, any>;
  body: any;
};

/**
 * What an operation answers: the payload, and the text that the app shows after a success. A write
 * may also be confirmed with a plain word, which isn't encrypted.
 */
type Reply = { data?: unknown; message?: string } | string;

/** Operations by method, version and path, such as "GET v1/profile". */
export type Operations = Record<string, (call: Call) => Reply | Promise<Reply>>;

/** A refusal that the app shows to its user. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly status = 400,
  ) {
    super(message);
  }
}
