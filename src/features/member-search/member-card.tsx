import { RecordCard } from '@/shared-views/record-card';
import { useStatusText } from '@/shared-views/members/status-text';

import type { MemberSearchHit } from './records';

type Props = {
  hit: MemberSearchHit;
  /** Opens the full record; without it the card has no button. */
  onMore?: (hit: MemberSearchHit) => void;
  loading?: boolean;
};

/** One found member. */
export function DataRender({ hit, onMore, loading }: Props) {
  const statusText = useStatusText();
  return (
    <RecordCard
      rows={[
        { label: 'SL. No', value: hit.mk, copy: true },
        { label: 'Status', value: statusText(hit.rs) },
        { label: 'District', value: hit.dn },
        { label: 'Name', value: fullName(hit.fn, hit.ln) },
        { label: 'Guardian', value: fullName(hit.gfn, hit.gln) },
        { label: 'Initiation date', value: hit.md },
        { label: 'Ritwik', value: hit.rn },
        { label: 'Address', value: hit.add },
      ]}
      actions={onMore && [{ title: 'More details', onPress: () => onMore(hit), busy: loading }]}
    />
  );
}

const fullName = (...names: (string | undefined)[]) => names.filter(Boolean).join(' ');
