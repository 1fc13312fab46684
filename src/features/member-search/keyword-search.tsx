import { useState } from 'react';

import { useApplied } from '@/api/use-applied';
import { HoldForm, KeyWaits } from '@/ui/forms/use-hold-form';

import { CriteriaForm } from './criteria-form';
import { FoundMembers } from './found-members';
import { NothingYet } from './nothing-yet';
import { useKeywordSearch } from './queries';
import type { Criteria } from './records';

/** Finds members by any combination of criteria. */
export function Keywordsearch({ onChoose }: { onChoose?: (serial: string) => void }) {
  const { applied, apply } = useApplied<Criteria>();
  const list = useKeywordSearch(applied);
  const [holds, setHolds] = useState(0);
  const held = holds > 0;
  return (
    <FoundMembers
      leadToRows={8}
      list={list}
      header={
        <HoldForm value={setHolds}>
          <KeyWaits value={held}>
            <CriteriaForm onSearch={apply} busy={held || list.loading || list.loadingMore} />
          </KeyWaits>
        </HoldForm>
      }
      empty={<NothingYet searched={list.answered} />}
      failure={{ simple: true }}
      onChoose={onChoose}
    />
  );
}
