import { rowsOf } from '@/api/answers';

import { RecordCard, Section } from '../cards/record-card';
import { mergeStatus } from './merge-status';

/** The family codes that somebody has asked to merge into one serial number. */
export type MergeHistoryRecord = {
  serialNo?: number | string | null;
  fcDetails?: MergedFamilyCode[] | null;
};

type MergedFamilyCode = {
  fCode?: string | null;
  /** The name in the philanthropy records. */
  memberName?: string | null;
  status?: number | string | null;
  rejectedReason?: string | null;
};

type Props = {
  merge: MergeHistoryRecord;
  /** `otherStatus` is shown for a request that was deleted or has an unknown status. */
  labels: { serial: string; familyCode: string; name: string; otherStatus?: string };
  /** The message after a serial number is copied, if not the usual one. */
  copied?: string;
  /** Also tells why something was rejected. */
  reasons?: boolean;
};

/** One serial number with the family codes to be merged into it, and the decision on each. */
export const MergeCard = ({ merge, labels, copied, reasons }: Props) => (
  <RecordCard
    empty="--"
    rows={[{ label: labels.serial, value: merge.serialNo || null, copy: copied ?? true }]}
  >
    {rowsOf<MergedFamilyCode>(merge.fcDetails).map((familyCode, index) => {
      const { fCode, memberName, status, rejectedReason } = familyCode;
      const { decision, isRejected } = mergeStatus(status);
      return (
        <Section
          key={index}
          empty="--"
          rows={[
            { label: labels.familyCode, value: fCode },
            { label: labels.name, value: memberName },
            { label: 'Status', value: decision ?? labels.otherStatus, critical: isRejected },
            {
              label: 'Rejected reason',
              value: rejectedReason,
              when: Boolean(reasons && isRejected),
            },
          ]}
        />
      );
    })}
  </RecordCard>
);
