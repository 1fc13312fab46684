import type { Store } from './store';
import type { User } from './users';

export type Call = {
  store: Store;
  /** The signed-in user; operations below "/auth" are asked without one. */
  user: User;
  /** Variables of the path. */
  path: Record<string, string>;
  // The app sends what its screens build; an operation reads only what it knows.
  query: Record<string, any>;
  body: any;
};

/**
 * What an operation answers: the payload, and the text that the app shows after a success. A write may
 * also be confirmed with a plain word, which isn't sealed.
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

/** One table of all features' operations. Two that answer the same call are an error. */
export function joinOperations(...features: Operations[]): Operations {
  const joined: Operations = {};
  const taken = new Map<string, string>();
  for (const [name, operation] of features.flatMap((feature) => Object.entries(feature))) {
    const call = name.replace(/:\w+/g, ':');
    const other = taken.get(call);
    if (other)
      throw new Error(`Two features answer "${name}"${other === name ? '' : `, as "${other}"`}`);
    taken.set(call, name);
    joined[name] = operation;
  }
  return joined;
}
