import { useState } from 'react';

import type { Serial } from '../records';
import type { StagnantRow } from './records';

type Street = { rows: StagnantRow[]; hasMore: boolean };

const none = { most: false, others: new Set<Serial>() };

/**
 * The members to be printed. They are kept by serial number, so that they stay ticked when the rows
 * are refetched; "all" includes rows that aren't loaded yet. A new `search` number clears the
 * ticks.
 */
export function useTicks({ rows, hasMore }: Street, search: number) {
  const [ticks, setTicks] = useState({ search, ...none });
  if (ticks.search !== search) setTicks({ search, ...none });
  const [printed, setPrinted] = useState<typeof ticks>();
  const { most, others } = ticks;
  const has = ({ SL_NO }: StagnantRow) => others.has(SL_NO) !== most;
  const loaded = rows.filter(({ SL_NO }) => others.has(SL_NO)).length;
  /** Whether ticked members may be on pages that aren't loaded, such as after a refresh. */
  const reachFurther = hasMore && (most || loaded < others.size);
  return {
    any: reachFurther || rows.some(has),
    /** A PDF was made of exactly these ticks, so it does no harm to lose them. */
    printed: ticks === printed,
    notePrinted: () => setPrinted(ticks),
    all: rows.every(has),
    reachFurther,
    has,
    turn: ({ SL_NO }: StagnantRow) =>
      setTicks((before) => {
        const after = new Set(before.others);
        if (!after.delete(SL_NO)) after.add(SL_NO);
        return { ...before, others: after };
      }),
    turnAll: (on: boolean) => setTicks((before) => ({ ...before, most: on, others: new Set() })),
  };
}
