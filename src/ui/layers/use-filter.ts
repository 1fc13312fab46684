import { useState } from 'react';

import type { Applied } from '@/api/use-applied';

import type { HeaderIcon } from '../headers';
import { AppImages } from '../icons/images';

function isFilled(value: unknown) {
  if (typeof value === 'string') return value.trim() !== '';
  if (typeof value === 'object' && value !== null) return Object.keys(value).length > 0;
  return value !== null && value !== undefined;
}

/** How many of a filter's fields are filled. */
export const computeBadgeCount = (filter: object) => Object.values(filter).filter(isFilled).length;

/**
 * A filter's draft and its applied value. Edits survive closing the panel, but send no request
 * before `apply`: give `applied` to the list and `panel` to a `FilterPanel`. `countOf` gives the
 * badge's number, if that isn't the number of filled fields.
 */
export function useFilter<Filter extends object>(
  start: Filter,
  countOf: (filter: Filter) => number = computeBadgeCount,
) {
  const [open, setOpen] = useState(false);
  const [{ draft, applied }, setFilter] = useState<{ draft: Filter; applied: Applied<Filter> }>({
    draft: start,
    applied: { query: start, turn: 0 },
  });

  const edit = (changes: Partial<Filter>) =>
    setFilter((filter) => ({ ...filter, draft: { ...filter.draft, ...changes } }));

  /** Resets the draft to the start, except for what is `kept`. It applies nothing. */
  const clear = (kept: Partial<Filter> = {}) =>
    setFilter((filter) => ({ ...filter, draft: { ...start, ...kept } }));

  /**
   * Applies the draft, or another filter, which the fields then show too. Closes the panel unless
   * it `stays`.
   */
  function apply(filter?: Filter, stays = false) {
    setOpen((isOpen) => stays && isOpen);
    setFilter(({ draft: edited, applied: { turn } }) => {
      const query = filter ?? edited;
      return { draft: query, applied: { query, turn: turn + 1 } };
    });
  }

  const icon: HeaderIcon = {
    label: 'Filter',
    path: AppImages.Filter,
    badge: countOf(applied.query),
    onPress: () => setOpen(true),
  };
  const panel = {
    open,
    onClose: () => setOpen(false),
    onClear: () => clear(),
    onSubmit: (): boolean | void => apply(),
  };
  return { draft, edit, clear, applied, apply, icon, panel };
}
