import type { PagedRows } from '@/api/use-paged-list';
import { useLocalFilter } from '@/ui/use-local-filter';

import { FoundMembers } from './found-members';
import { NothingYet } from './nothing-yet';
import { filterKeys, type MemberSearchHit } from './records';

type Props = {
  list: PagedRows<MemberSearchHit>;
  /** Lets the user choose one of the members, by serial number. */
  onChoose?: (serial: string) => void;
};

/** The members that one text has found, to be narrowed on the phone. */
export function Globalsearch({ list, onChoose }: Props) {
  const { box, shown } = useLocalFilter(list.rows, filterKeys, { restMs: 250 });
  return (
    <FoundMembers
      showUpdatedBy
      list={list}
      bar={list.rows.length > 1 && box}
      shown={shown}
      empty={<NothingYet picture searched={list.answered} />}
      onChoose={onChoose}
    />
  );
}
