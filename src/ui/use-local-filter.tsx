import { useState } from 'react';

import { latinDigits } from '@/common/input';
import { fuseFilterData, holdsWords } from '@/common/search';
import { useDebouncedValue } from '@/common/use-debounced-value';

import { SearchField } from './forms/search-field';

type Options = {
  placeholder?: string;
  autoFocus?: boolean;
  /** Finds the rows that contain each typed word, instead of those that resemble the text. */
  contains?: boolean;
  /** Debounces the typing, for long lists. */
  debounceMs?: number;
  /** With a shorter text all rows are shown. */
  minQueryLength?: number;
};

/**
 * Filters rows that are already loaded: draw `box` near them and show `shown`, or all of them while
 * the box is empty. A text filters the rows that were there when it was typed, even after some are
 * removed. Once new rows come, all rows show until the text is edited; only `contains` and a serial
 * number filter the new ones at once.
 */
export function useLocalFilter<Row>(
  rows: Row[],
  keys: readonly (keyof Row & string)[],
  options: Options = {},
) {
  const { placeholder = 'Search in displayed results', autoFocus, contains } = options;
  const { debounceMs = 0, minQueryLength = 3 } = options;
  const [filter, setFilter] = useState({ text: '', rows });
  const rested = useDebouncedValue(filter, debounceMs);
  const text = filter.text.trim();
  const type = (typed: string) => setFilter({ text: typed, rows });

  function find() {
    const asked = latinDigits(rested.text);
    // A serial number that differs in one digit is another member's: similar ones must not show.
    const isNumber = /^\s*\d{5,}\s*$/.test(asked);
    if (contains || isNumber) {
      const textsOf = (row: Row) => keys.map((key) => row[key]);
      return rows.filter((row) => holdsWords(textsOf(row), asked));
    }
    const typedFor = new Set(rested.rows);
    const narrows = asked.trim() !== '' && rows.every((row) => typedFor.has(row));
    return narrows ? fuseFilterData(rows, asked, [...keys], minQueryLength) : rows;
  }

  const field = { placeholder, autoFocus, value: filter.text, onChangeText: type };
  return { box: <SearchField {...field} />, text, shown: text ? find() : undefined };
}
