import { useState } from 'react';

import { useDebouncedValue } from '@/common/use-debounced-value';
import { SearchField } from '@/ui/forms/search-field';

const REST_MS = 400;
const SHORTEST = 3;

/** A debounced search by name, from three letters on. */
export function useSearchText() {
  const [text, setText] = useState('');
  const [applied, setApplied] = useState('');
  const typed = text.trim();
  const rests = useDebouncedValue(typed, REST_MS) === typed;
  const counts = typed === '' || (rests && typed.length >= SHORTEST);
  if (counts && typed !== applied) setApplied(typed);
  return {
    applied,
    clear: () => setText(''),
    box: <SearchField placeholder="Search by wishlist name" value={text} onChangeText={setText} />,
  };
}
