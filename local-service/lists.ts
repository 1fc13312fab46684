/** One page of a list; pages are counted from 1. */
export function pageOf<Item>(items: Item[], pageNo?: unknown, pageSize?: unknown): Item[] {
  const size = Number(pageSize) || 50;
  const start = (Math.max(1, Number(pageNo) || 1) - 1) * size;
  return items.slice(start, start + size);
}

type Comparison = (value: string, text: string) => boolean;

export const equals: Comparison = (value, text) => value === text;
export const begins: Comparison = (value, text) => value.startsWith(text);
export const contains: Comparison = (value, text) => value.includes(text);

const plain = (text: unknown) =>
  String(text ?? '')
    .trim()
    .toLowerCase();

/** Whether a value matches the filter, whatever the case; an empty filter matches every value. */
export const matchesFilter = (value: unknown, asked: unknown, by: Comparison = equals) =>
  !plain(asked) || by(plain(value), plain(asked));

/** Whether a word of the text begins with `start`. */
export const hasWord = (text: unknown, start: unknown) =>
  contains(` ${plain(text)}`, ` ${plain(start)}`);
