import { useState } from 'react';
import { Keyboard } from 'react-native';

import { useApplied } from '@/api/use-applied';
import { showRefusal } from '@/common/toast';
import { SearchField } from '@/ui/forms/search-field';

import { useGlobalSearch } from './queries';

/** A shorter text is only searched when the user asks for it. */
const WORTH_A_SEARCH = 4;

export type SearchBoxOptions = {
  /** Searched at once; only its first page shows until the user edits it. */
  name?: string;
  /** Searches with every letter, for a user who compares one name with those of the registry. */
  whileTyping?: boolean;
};

/** The box of the global search and the members it finds. */
export function useSearchBox({ name = '', whileTyping = false }: SearchBoxOptions) {
  const [text, setText] = useState(name);
  const [edited, setEdited] = useState(false);
  const atOnce = (typed: string) => whileTyping && typed.length >= WORTH_A_SEARCH;
  const { applied, apply, clear } = useApplied(
    name && (!whileTyping || atOnce(name)) ? name : null,
  );
  const list = useGlobalSearch(applied, whileTyping ? 300 : 50);
  /** The search that stood when the box was last emptied: its rows stay, its cross goes. */
  const [abandoned, setAbandoned] = useState<typeof applied>(null);

  function edit(typed: string) {
    setText(typed);
    setEdited(typed !== '');
    if (typed === '') setAbandoned(applied);
    else if (atOnce(typed)) apply(typed);
  }

  function search() {
    Keyboard.dismiss();
    if (text) apply(text);
    else showRefusal('Please enter a search input');
  }

  function reset() {
    Keyboard.dismiss();
    edit('');
    clear();
  }

  const box = (
    <SearchField
      placeholder={whileTyping ? 'Enter your search' : 'Search by any name or sl no'}
      value={text}
      onChangeText={edit}
      onSearch={search}
      onClear={reset}
      searched={list.answered && list.rows.length > 0 && applied !== abandoned}
      busy={list.loading}
    />
  );
  const hasMore = edited && !whileTyping && list.rows.length > 1;
  return { box, list: hasMore ? list : { ...list, loadMore: () => {} } };
}
