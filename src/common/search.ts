import Fuse, { type FuseOptionKey } from 'fuse.js';

type SearchOptions = {
  /** 0 accepts only exact matches, 1 anything. */
  threshold?: number;
  /** False: a match counts for more at the start of a field. */
  ignoreLocation?: boolean;
  /** A shorter query gives the whole list. */
  minMatchLength?: number;
  limit?: number;
  useExtendedSearch?: boolean;
};

/**
 * Fuzzy search: the items that resemble the query, best first; none for a blank query. Items that
 * hold all words of the query come first, even if these stand apart or in different fields.
 */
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

  const index = indexOf(list, keys);
  const parts = useExtendedSearch ? [''] : partsOf(text.toLowerCase(), threshold);
  const records = index.rows.flatMap(({ fields }, i) => {
    const likely = fields.filter((field) => parts.some((part) => field.text.includes(part)));
    return likely.length ? { i, $: Object.fromEntries(likely.map(({ entry }) => entry)) } : [];
  });
  const minMatchCharLength = Math.max(minMatchLength, 1);
  const settings = { keys, threshold, ignoreLocation, useExtendedSearch, minMatchCharLength };
  const searcher = new Fuse(list, settings, Fuse.parseIndex<T>({ keys: index.keys, records }));
  const found = searcher.search(text).map(({ refIndex }) => refIndex);

  const words = useExtendedSearch ? [] : text.toLowerCase().split(/\s+/);
  const holders = new Set<number>();
  if (words.length > 1) {
    index.rows.forEach((row, i) => {
      if (words.every((word) => row.text.includes(word))) holders.add(i);
    });
  }
  const leading = found.filter((i) => holders.has(i));
  return [...new Set([...leading, ...holders, ...found])].slice(0, limit).map((i) => list[i]);
}

/** `fuseFilter` for rows on screen: a match counts for more at the start of a field. */
export const fuseFilterData = <T>(
  list: T[],
  query: string,
  keys: FuseOptionKey<T>[],
  minMatchLength = 1,
): T[] =>
  query.length < minMatchLength
    ? list
    : fuseFilter(list, query, keys, { ignoreLocation: false, minMatchLength });

/** Whether each typed word is in one of the texts: "Dilip Dey" also finds "Dilip Chandra Dey". */
export function holdsWords(texts: unknown[], typed: string) {
  const plain = texts.map((text) => String(text ?? '').toLowerCase());
  const words = typed.trim().toLowerCase().split(/\s+/);
  return words.every((word) => plain.some((text) => text.includes(word)));
}

/** Fuse splits a longer pattern into chunks, and the prefilter below doesn't work for those. */
const LONGEST = 32;

/**
 * A prefilter, far quicker than fuzzy matching every row. With n errors allowed and the text cut
 * into n + 1 parts, any match holds at least one part unchanged.
 */
function partsOf(text: string, threshold: number) {
  if (text.length > LONGEST) return [''];
  const count = Math.floor(text.length * threshold + 1e-9) + 1;
  const start = (part: number) => Math.floor((part * text.length) / count);
  return Array.from({ length: count }, (_, part) => text.slice(start(part), start(part + 1)));
}

// A cache: the same list is searched again at each keystroke.
const indexes = new WeakMap<object, Map<string, ReturnType<typeof createIndex>>>();

function indexOf<T>(list: readonly T[], keys: FuseOptionKey<T>[]) {
  const ofList = indexes.get(list) ?? new Map<string, ReturnType<typeof createIndex>>();
  const name = JSON.stringify(keys);
  const index = ofList.get(name) ?? createIndex(list, keys);
  indexes.set(list, ofList.set(name, index));
  return index;
}

function createIndex<T>(list: readonly T[], keys: FuseOptionKey<T>[]) {
  const index = Fuse.createIndex(keys, list).toJSON();
  const rows = index.records.map(({ $ = {} }) => {
    const fields = Object.entries($).map((entry) => {
      const texts = [entry[1]].flat().map(({ v }) => v);
      return { entry, text: texts.join('\n').toLowerCase() };
    });
    return { fields, text: fields.map(({ text }) => text).join('\n') };
  });
  return { keys: index.keys, rows };
}
