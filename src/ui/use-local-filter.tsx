import { useState } from 'react';

import { fuseFilterData } from '@/common/search';
import { useDebouncedValue } from '@/common/use-debounced-value';

import { clearingCross, TextInput } from './forms/text-input';

const SHORTEST = 3;

/**
 * Narrows rows that are already on the phone: draw `box` near them and show `shown`, or all of them
 * while the box is empty. A text narrows the rows that it was typed for; new ones show whole until
 * it is edited again. Long lists wait until the typing rests for `restMs`.
 */
export function useLocalFilter<Row>(rows: Row[], keys: (keyof Row & string)[], restMs = 0) {
  const [filter, setFilter] = useState({ text: '', rows });
  const rested = useDebouncedValue(filter, restMs);
  const { text } = filter;
  const narrows = rested.rows === rows && rested.text.trim() !== '';
  const type = (typed: string) => setFilter({ text: typed, rows });

  const box = (
    <TextInput
      placeholder="Search in displayed results"
      value={text}
      onChangeText={type}
      autoCorrect={false}
      returnKeyType="search"
      icon={text ? { ...clearingCross, label: 'Clear filter', onPress: () => type('') } : undefined}
    />
  );
  const found = narrows ? fuseFilterData(rows, rested.text, keys, SHORTEST) : rows;
  return { box, shown: text ? found : undefined };
}
