import type { ComponentProps } from 'react';

import type { FailureMeta } from '@/api/failures';
import { useMemberDetails } from '@/shared-views/members/use-member-details';
import { PagedList } from '@/ui/paged-list';

import { DataRender } from './member-card';
import type { MemberSearchHit } from './records';

type Frame = ComponentProps<typeof PagedList<MemberSearchHit>>;

type Props = Pick<Frame, 'list' | 'shown' | 'bar' | 'header' | 'scrollToRowsOffset' | 'empty'> & {
  /** Names the field worker who last updated an opened record. */
  showUpdatedBy?: boolean;
  /** How a failure to open a record is reported. */
  failure?: FailureMeta;
  /** Lets the user choose one of the members, by serial number. */
  onChoose?: (serial: string) => void;
};

/** What a search has found, as cards that open the full record. */
export function FoundMembers({ showUpdatedBy, failure, onChoose, ...frame }: Props) {
  // Destructured, so that `openRecord` stays the same while a record loads, and the memoized cards
  // don't re-render.
  const { show, loadingSerial, sheet } = useMemberDetails({ showUpdatedBy, failure });
  const openRecord = ({ mk = '', st }: MemberSearchHit) => show({ serial: mk, state: st });
  return (
    <>
      <PagedList
        {...frame}
        refreshable={false}
        rowHeight={380}
        keyOf={(hit, index) => `${index} ${hit.mk}`}
        renderItem={({ item }) => (
          <DataRender
            hit={item}
            loading={item.mk !== undefined && item.mk === loadingSerial}
            onMore={openRecord}
            onChoose={onChoose}
          />
        )}
      />
      {sheet}
    </>
  );
}
