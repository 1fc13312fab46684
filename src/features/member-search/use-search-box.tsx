import { useState } from 'react';

import { useApplied } from '@/api/use-applied';
import { showError } from '@/common/toast';
import { SearchField } from '@/ui/forms/search-field';
import { useTypedSearch } from '@/ui/forms/use-typed-search';

import { useGlobalSearch } from './queries';

/** A shorter text is only searched when the user asks for it. */
const WORTH_A_SEARCH = 4;

export type SearchBoxOptions = {
  /** Searched at once; only its first page shows until the user edits it. */
  name?: string;
  /** Searches after each letter, for a user who compares a name with those of the registry. */
  whileTyping?: boolean;
};

/** The box of the global search and the members it finds. */
export function useSearchBox({ name = '', whileTyping = false }: SearchBoxOptions) {
  const [edited, setEdited] = useState(false);
  const atOnce = (typed: string) => whileTyping && typed.trim().length >= WORTH_A_SEARCH;
  const { applied, apply, clear } = useApplied(
    name.trim() && (!whileTyping || atOnce(name)) ? name : null,
  );
  const list = useGlobalSearch(applied, whileTyping ? 300 : 50);
  const { field, unchanged } = useTypedSearch({
    initial: name,
    inForce: applied?.query,
    answered: list.answered && list.rows.length > 0,
    busy: list.loading,
    onSearch: (text) => (text.trim() ? apply(text) : showError('Please enter a search input')),
    onClear: clear,
    onType: (typed) => {
      setEdited(typed !== '');
      if (atOnce(typed)) apply(typed);
    },
  });

  const placeholder = whileTyping ? 'Enter your search' : 'Search by any name or sl no';
  const hasMore = edited && !whileTyping && list.rows.length > 1;
  return {
    box: <SearchField placeholder={placeholder} {...field} />,
    unchanged,
    list: hasMore ? list : { ...list, loadMore: () => {} },
  };
}
