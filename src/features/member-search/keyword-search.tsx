import { useState } from 'react';

import { useApplied } from '@/api/use-applied';
import { BlockSubmit, SubmitKeyDisabled } from '@/ui/forms/use-block-submit';

import { CriteriaForm } from './criteria-form';
import { EmptyResults } from './empty-results';
import { FoundMembers } from './found-members';
import { useKeywordSearch } from './queries';
import type { Criteria } from './records';

/** Finds members by any combination of criteria. */
export function Keywordsearch({ onChoose }: { onChoose?: (serial: string) => void }) {
  const { applied, apply } = useApplied<Criteria>();
  const list = useKeywordSearch(applied);
  const [blocks, setBlocks] = useState(0);
  const blocked = blocks > 0;
  return (
    <FoundMembers
      scrollToRowsOffset={8}
      list={list}
      header={
        <BlockSubmit value={setBlocks}>
          <SubmitKeyDisabled value={blocked}>
            <CriteriaForm onSearch={apply} busy={blocked || list.loading || list.loadingMore} />
          </SubmitKeyDisabled>
        </BlockSubmit>
      }
      empty={<EmptyResults searched={list.answered} />}
      failure={{ simple: true }}
      onChoose={onChoose}
    />
  );
}
