import type { PagedRows } from '@/api/use-paged-list';
import { useLocalFilter } from '@/ui/use-local-filter';

import { EmptyResults } from './empty-results';
import { FoundMembers } from './found-members';
import { filterKeys, type MemberSearchHit } from './records';

type Props = {
  list: PagedRows<MemberSearchHit>;
  /** The box still holds the text that was searched for. */
  unchanged: boolean;
  /** Lets the user choose one of the members, by serial number. */
  onChoose?: (serial: string) => void;
};

/** The members found by the global search. Its filter only narrows those already loaded. */
export function Globalsearch({ list, unchanged, onChoose }: Props) {
  const { box, shown } = useLocalFilter(list.rows, filterKeys, { debounceMs: 250 });
  const isFiltered = list.rows.length > 0;
  return (
    <FoundMembers
      showUpdatedBy
      list={list}
      bar={list.rows.length > 1 && box}
      shown={shown}
      empty={
        <EmptyResults
          picture
          searched={list.answered && (unchanged || isFiltered)}
          hasMore={list.hasMore}
        />
      }
      onChoose={onChoose}
    />
  );
}
