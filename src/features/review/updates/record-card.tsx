import { memo } from 'react';

import { formatDate } from '@/common/dates';
import { RecordCard } from '@/shared-views/cards/record-card';
import { INACTIVE, updatedAs } from '@/shared-views/members/record-status';
import { useStatusText } from '@/shared-views/members/use-status-text';

import type { Worker } from '../use-worker-sheet';
import type { MemberUnderReview } from './records';

type Props = {
  record: MemberUnderReview;
  /** Only reviewers who may change each other's decisions see who reviewed the record. */
  showsReviewer: boolean;
  onWorker: (worker: Worker) => void;
  onHistory: (record: MemberUnderReview) => void;
  onManage: (record: MemberUnderReview) => void;
};

const workerOf = (record: MemberUnderReview, kind: Worker['kind']): Worker => {
  const prefix = kind === 'FW' ? 'fw' : 'da';
  return {
    kind,
    name: kind === 'FW' ? record.updatedBy : record.reviewedBy,
    contact: record[`${prefix}_contact_number`],
    email: record[`${prefix}_email_id`],
    pin: record[`${prefix}_pincode`],
    address: record[`${prefix}_address`],
    district: record[`${prefix}_district_name`],
    state: record[`${prefix}_state_name`],
  };
};

export const UpdatedRecordItem = memo(function UpdatedRecordItem(props: Props) {
  const { record, showsReviewer, onWorker, onHistory, onManage } = props;
  const { memStatus, recordStatus, outcome, updateCount, reviewedBy } = record;
  const statusText = useStatusText();
  return (
    <RecordCard
      empty="---"
      rows={[
        { label: 'Name', value: record.fullName, title: true },
        { label: 'SL. NO', value: record.memberKey, copy: true },
        {
          label: 'Updated as',
          value: updatedAs[String(memStatus)] ?? 'N/A',
          mark: Number(memStatus) === INACTIVE ? 'alert' : 'check',
        },
        {
          label: 'Member status',
          value: outcome ?? (recordStatus ? statusText(recordStatus) : null),
          empty: recordStatus ? '' : '---',
        },
        { label: 'Family code', value: record.memberFamilyCode },
        {
          label: 'Updated by',
          value: record.updatedBy,
          onPress: () => onWorker(workerOf(record, 'FW')),
        },
        {
          label: 'Reviewed by',
          value: reviewedBy || record.daUpdatedBy,
          onPress: reviewedBy ? () => onWorker(workerOf(record, 'DA')) : undefined,
          when: showsReviewer,
        },
        { label: 'Pincode', value: record.permanentPin },
        { label: 'Updated on', value: formatDate(record.updatedAt) },
        {
          label: 'Updated Count',
          value: updateCount,
          onPress: Number(updateCount) ? () => onHistory(record) : undefined,
        },
      ]}
      actions={[{ title: 'Manage', onPress: () => onManage(record), disabled: record.isDisabled }]}
    />
  );
});
