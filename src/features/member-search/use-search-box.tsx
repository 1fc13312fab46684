import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useApplied } from '@/api/use-applied';
import { toastRef } from '@/common/toast';
import { TextInput } from '@/ui/forms/text-input';

import { useGlobalSearch } from './queries';

const askForInput = () =>
  toastRef.current?.show({
    type: 'error',
    text: 'Please enter a search input',
    duration: 2000,
  });

/**
 * The box of the global search and the members it finds. `name`, sent by another feature, is
 * searched at once; only its first page shows until the user edits it.
 */
export function useSearchBox(name = '') {
  const [text, setText] = useState(name);
  const [edited, setEdited] = useState(false);
  const { applied, apply, clear } = useApplied(name || null);
  const list = useGlobalSearch(applied);
  /** The search that stood when the box was last emptied: its rows stay, its cross goes. */
  const [abandoned, setAbandoned] = useState<typeof applied>(null);

  function edit(typed: string) {
    setText(typed);
    setEdited(typed !== '');
    if (typed === '') setAbandoned(applied);
  }

  function search() {
    Keyboard.dismiss();
    if (text) apply(text);
    else askForInput();
  }

  function reset() {
    Keyboard.dismiss();
    edit('');
    clear();
  }

  const answered = list.answered && applied !== abandoned;
  const clearable = answered && list.rows.length > 0;
  const box = (
    <TextInput
      placeholder="Search by any name or sl no"
      value={text}
      onChangeText={edit}
      onSubmitEditing={search}
      returnKeyType="search"
      autoCorrect={false}
      icon={{
        name: answered ? 'close-circle' : 'search',
        type: 'Ionicons',
        label: clearable ? 'Clear search' : 'Search',
        onPress: clearable ? reset : search,
      }}
    />
  );
  const hasMore = edited && list.rows.length > 1;
  return { box, list: hasMore ? list : { ...list, loadMore: () => {} } };
}
