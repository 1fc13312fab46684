import { useState } from 'react';

import { fuseFilterData } from '@/common/search';
import { useDebouncedValue } from '@/common/use-debounced-value';

import { SearchField } from './forms/search-field';

type Options = {
  placeholder?: string;
  /** Long lists wait until the typing rests. */
  restMs?: number;
  /** A shorter text leaves all rows. */
  shortest?: number;
};

/**
 * Narrows rows that are already on the phone: draw `box` near them and show `shown`, or all of them
 * while the box is empty. A text narrows the rows that it was typed for, also when some of them are
 * gone; new ones show whole until it is edited again.
 */
export function useLocalFilter<Row>(
  rows: Row[],
  keys: (keyof Row & string)[],
  { placeholder = 'Search in displayed results', restMs = 0, shortest = 3 }: Options = {},
) {
  const [filter, setFilter] = useState({ text: '', rows });
  const rested = useDebouncedValue(filter, restMs);
  const { text } = filter;
  const typedFor = new Set(rested.rows);
  const narrows = rested.text.trim() !== '' && rows.every((row) => typedFor.has(row));
  const type = (typed: string) => setFilter({ text: typed, rows });

  const box = <SearchField placeholder={placeholder} value={text} onChangeText={type} />;
  const found = narrows ? fuseFilterData(rows, rested.text, keys, shortest) : rows;
  return { box, shown: text ? found : undefined };
}
