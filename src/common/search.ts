import Fuse, { type FuseOptionKey, type IFuseOptions } from 'fuse.js';

interface SearchOptions {
  /** 0 accepts only exact matches, 1 anything. */
  threshold?: number;
  /** False: a match counts for more at the start of a field. */
  ignoreLocation?: boolean;
  /** A shorter query gives the whole list. */
  minMatchLength?: number;
  limit?: number;
  useExtendedSearch?: boolean;
}

/** The members of a list that resemble the query, best first; none for a blank query. */
export function fuseFilter<T>(
  list: readonly T[] | null | undefined,
  query: string | null | undefined,
  keys: FuseOptionKey<T>[],
  {
    threshold = 0.3,
    ignoreLocation = true,
    minMatchLength = 0,
    limit,
    useExtendedSearch = false,
  }: SearchOptions = {},
): T[] {
  const text = (query ?? '').trim();
  if (!list?.length) return [];
  if (text.length < minMatchLength) return [...list];
  if (!text) return [];

  const minMatchCharLength = Math.max(minMatchLength, 1);
  const settings = { keys, threshold, ignoreLocation, useExtendedSearch, minMatchCharLength };
  const hits = searcherFor(list, settings).search(text, { limit });
  return hits.map(({ item }) => item);
}

/** The same for rows on screen: a match counts for more at the start of a field. */
export const fuseFilterData = <T>(
  list: T[],
  query: string,
  keys: FuseOptionKey<T>[],
  minMatchLength = 1,
): T[] =>
  query.length < minMatchLength
    ? list
    : fuseFilter(list, query, keys, { ignoreLocation: false, minMatchLength });

// A list is searched again at each keystroke, so its index is kept for as long as the list.
const searchers = new WeakMap<object, Map<string, unknown>>();

function searcherFor<T>(list: readonly T[], settings: IFuseOptions<T>): Fuse<T> {
  const ofList = searchers.get(list) ?? new Map<string, unknown>();
  const key = JSON.stringify(settings);
  const searcher = (ofList.get(key) ?? new Fuse(list, settings)) as Fuse<T>;
  searchers.set(list, ofList.set(key, searcher));
  return searcher;
}
