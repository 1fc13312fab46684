import { useState } from 'react';

/**
 * A submitted query. `turn` is part of the query key: submitting the same query again is a new
 * search.
 */
export type Applied<Query> = { query: Query; turn: number };

/**
 * The submitted query, kept apart from the draft that is being edited: typing in a search box or a
 * filter panel sends no request before `apply`.
 */
export function useApplied<Query>(initial: Query | null = null) {
  const [applied, setApplied] = useState<Applied<Query> | null>(
    initial === null ? null : { query: initial, turn: 0 },
  );
  const apply = (query: Query) =>
    setApplied((previous) => ({ query, turn: (previous?.turn ?? 0) + 1 }));
  return { applied, apply, clear: () => setApplied(null) };
}
