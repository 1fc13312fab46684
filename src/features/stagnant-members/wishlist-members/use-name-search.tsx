import { useApplied } from '@/api/use-applied';
import { showError } from '@/common/toast';
import { SearchField } from '@/ui/forms/search-field';
import { useTypedSearch } from '@/ui/forms/use-typed-search';

const SHORTEST = 3;

/** The box to search by name, and what it searches for. */
export function useNameSearch() {
  const { applied, apply, clear } = useApplied<string>();
  const isApplied = applied !== null;
  const { field } = useTypedSearch({
    inForce: applied?.query,
    answered: isApplied,
    onSearch: (text) => {
      const name = text.trim();
      if (name.length >= SHORTEST) apply(name);
      else showError('Please enter at least 3 characters');
    },
    onClear: clear,
  });
  return {
    applied: applied?.query ?? '',
    turn: applied?.turn ?? 0,
    clear: field.onClear,
    // The cross stays even when the box is emptied: it leads back to all members.
    box: <SearchField placeholder="Search by name" {...field} searched={isApplied} />,
  };
}
