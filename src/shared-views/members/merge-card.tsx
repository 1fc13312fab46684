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
  /** `otherStatus` stands for a status that nobody knows. */
  labels: { serial: string; familyCode: string; name: string; otherStatus?: string };
  /** What is said of a copied serial number, if not the usual words. */
  copied?: string;
  /** Also tells why something was rejected. */
  reasons?: boolean;
};

/** One serial number with what was asked for it, and what became of that. */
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
