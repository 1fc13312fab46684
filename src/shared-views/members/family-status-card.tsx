import { withoutZeros } from '@/common/numbers';

import { RecordCard } from '../cards/record-card';
import { recordStatus } from './record-status';
import type { FamilyUpdateStatus } from './records';

type Props = {
  person: FamilyUpdateStatus;
  /** Opens the member's full record; without it the card has no button. */
  onMore?: (person: FamilyUpdateStatus) => void;
  /** The request for the full record is in flight. */
  loading?: boolean;
};

const yesNo = (value: boolean | undefined) => (value === true ? 'Yes' : 'No');

/** A person of a family, with the state of the record's update and of the proofs of identity. */
export function FCdetailsRender({ person, onMore, loading }: Props) {
  const known = withoutZeros(person);
  return (
    <RecordCard
      empty="--"
      rows={[
        { label: 'Member Name', value: known.memberName, title: true },
        { label: 'Phil. Name', value: known.philName, title: !known.memberName },
        { label: 'SL.NO ', value: known.mk, empty: ' -- ', copy: true },
        { label: 'Status', ...recordStatus(known.rs, known.ub), empty: '---' },
        { label: 'District', value: known.dn },
        { label: 'State ', value: known.st },
        { label: 'Istavrity date', value: known.lastIvDate, empty: '---' },
        { label: 'Doc submitted', value: yesNo(known.docSubmitted) },
        { label: 'Image uploaded', value: yesNo(known.docUploaded) },
      ]}
      actions={[
        {
          title: 'More details',
          onPress: () => onMore?.(person),
          busy: loading,
          when: Boolean(onMore && known.mk),
        },
      ]}
    />
  );
}
