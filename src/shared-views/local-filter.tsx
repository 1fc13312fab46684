import { useState } from 'react';

import { useDebouncedValue } from '@/common/debounced-value';
import { fuseFilterData } from '@/common/search';
import { TextInput } from '@/ui/text-input';

const SHORTEST = 3;
const REST_MS = 250;

/** Narrows rows that are already on the phone: draw `box` above them and show `shown`. */
export function useLocalFilter<Row>(rows: Row[], keys: (keyof Row & string)[]) {
  const [text, setText] = useState('');
  const rested = useDebouncedValue(text, REST_MS);
  const filtering = rested.trim() !== '' && text !== '';
  const box = rows.length > 1 && (
    <TextInput
      placeholder="Search in displayed results"
      value={text}
      onChangeText={setText}
      autoCorrect={false}
      returnKeyType="search"
      icon={
        text
          ? { name: 'close', type: 'Ionicons', label: 'Clear filter', onPress: () => setText('') }
          : undefined
      }
    />
  );
  return { box, shown: filtering ? fuseFilterData(rows, rested, keys, SHORTEST) : rows };
}
