import { useState } from 'react';

/** A search in force. Applying the same query again is a new search. */
export type Applied<Query> = { query: Query; turn: number };

/**
 * The query in force, apart from the one being edited: a box or a filter panel changes its own
 * draft, and only `apply` makes it count.
 */
export function useApplied<Query>(initial: Query | null = null) {
  const [applied, setApplied] = useState<Applied<Query> | null>(
    initial === null ? null : { query: initial, turn: 0 },
  );
  const apply = (query: Query) =>
    setApplied((previous) => ({ query, turn: (previous?.turn ?? 0) + 1 }));
  return { applied, apply, clear: () => setApplied(null) };
}
