import { useApplied } from '@/api/use-applied';

import { CriteriaForm } from './criteria-form';
import { FoundMembers } from './found-members';
import { NothingYet } from './nothing-yet';
import { useKeywordSearch } from './queries';
import type { Criteria } from './records';

/** Finds members by any combination of criteria. */
export function Keywordsearch({ onChoose }: { onChoose?: (serial: string) => void }) {
  const { applied, apply } = useApplied<Criteria>();
  const list = useKeywordSearch(applied);
  return (
    <FoundMembers
      leadToRows={8}
      list={list}
      header={<CriteriaForm onSearch={apply} busy={list.loading || list.loadingMore} />}
      empty={<NothingYet searched={list.answered} />}
      failure={{ simple: true }}
      onChoose={onChoose}
    />
  );
}
