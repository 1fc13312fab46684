import { memo } from 'react';

import { joinNames } from '@/common/text';
import { useStatusText } from '@/shared-views/members/use-status-text';
import { RecordCard } from '@/shared-views/cards/record-card';

import type { MemberSearchHit } from './records';

type Props = {
  hit: MemberSearchHit;
  onMore: (hit: MemberSearchHit) => void;
  /** The request for the full record is in flight. */
  loading?: boolean;
  onChoose?: (serial: string) => void;
};

/** One found member. Memoized, because a press must only re-render its own card. */
export const DataRender = memo(function DataRender({ hit, onMore, loading, onChoose }: Props) {
  const statusText = useStatusText();
  return (
    <RecordCard
      rows={[
        { label: 'SL. No', value: hit.mk, copy: true },
        { label: 'Status', value: statusText(hit.rs) },
        { label: 'District', value: hit.dn },
        { label: 'Name', value: joinNames(hit.fn, hit.ln), title: true },
        { label: 'Guardian', value: joinNames(hit.gfn, hit.gln) },
        { label: 'Initiation date', value: hit.md },
        { label: 'Ritwik', value: hit.rn },
        { label: 'Address', value: hit.add },
      ]}
      actions={[
        { title: 'More details', onPress: () => onMore(hit), busy: loading },
        {
          title: 'Select',
          filled: true,
          onPress: () => onChoose?.(hit.mk ?? ''),
          when: Boolean(onChoose && hit.mk),
        },
      ]}
    />
  );
});
