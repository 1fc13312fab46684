import { useStatusText } from '@/shared-views/members/use-status-text';
import { RecordCard } from '@/shared-views/cards/record-card';

import type { MemberSearchHit } from './records';

type Props = {
  hit: MemberSearchHit;
  onMore: (hit: MemberSearchHit) => void;
  /** The full record is on its way. */
  loading?: boolean;
  onChoose?: (serial: string) => void;
};

/** One found member. */
export function DataRender({ hit, onMore, loading, onChoose }: Props) {
  const statusText = useStatusText();
  const more = { title: 'More details', onPress: () => onMore(hit), busy: loading };
  const choose = { title: 'Select', onPress: () => onChoose?.(hit.mk ?? ''), filled: true };
  return (
    <RecordCard
      rows={[
        { label: 'SL. No', value: hit.mk, copy: true },
        { label: 'Status', value: statusText(hit.rs) },
        { label: 'District', value: hit.dn },
        { label: 'Name', value: fullName(hit.fn, hit.ln), title: true },
        { label: 'Guardian', value: fullName(hit.gfn, hit.gln) },
        { label: 'Initiation date', value: hit.md },
        { label: 'Ritwik', value: hit.rn },
        { label: 'Address', value: hit.add },
      ]}
      actions={onChoose && hit.mk ? [more, choose] : [more]}
    />
  );
}

const fullName = (...names: (string | undefined)[]) => names.filter(Boolean).join(' ');
