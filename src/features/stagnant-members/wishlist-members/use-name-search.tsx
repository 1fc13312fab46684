import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useApplied } from '@/api/use-applied';
import { showRefusal } from '@/common/toast';
import { SearchField } from '@/ui/forms/search-field';

const SHORTEST = 3;

/** The box to search by name, and what it searches for. */
export function useNameSearch() {
  const [text, setText] = useState('');
  const { applied, apply, clear } = useApplied<string>();
  const name = text.trim();

  function search() {
    Keyboard.dismiss();
    if (name.length >= SHORTEST) return apply(name);
    showRefusal('Please enter at least 3 characters');
  }

  function reset() {
    Keyboard.dismiss();
    setText('');
    clear();
  }

  const box = (
    <SearchField
      placeholder="Search by name"
      value={text}
      onChangeText={setText}
      onSearch={search}
      onClear={reset}
      searched={applied !== null}
    />
  );
  return { applied: applied?.query ?? '', turn: applied?.turn ?? 0, clear: reset, box };
}
