import { useThemeColors } from '@/common/theme';
import { Section } from '@/shared-views/cards/record-card';
import { useStatusText } from '@/shared-views/members/use-status-text';
import { PrimaryText } from '@/ui/text';

import { sourceOf, type ListProps } from '../records';
import { useFamilyDialog } from '../use-family-dialog';
import { useWorkerSheet, type Worker } from '../use-worker-sheet';
import { COPIED, MergeList } from './merge-list';
import {
  fetchFamilyDetails,
  fetchSerialMerge,
  sendSerialMergeReview,
  useSerialMerges,
} from './queries';
import type { SerialMergeRecord } from './records';

const wording = {
  approve: 'Are you sure you want to approve this Serial merge?',
  choose: 'Please select one or more Serials that you want to approve merge for',
  reject: 'Are you sure you want to reject this Serial merge req. entirely?',
};

const workerOf = (record: SerialMergeRecord, kind: Worker['kind']): Worker => {
  const prefix = kind === 'FW' ? 'fw' : 'da';
  return {
    kind,
    name: kind === 'FW' ? record.fwUpdatedBy : record.daReviewedBy,
    contact: record[`${prefix}Contact`],
    email: record[`${prefix}Email`],
    pin: record[`${prefix}Pincode`],
    address: record[`${prefix}Address`],
    district: record[`${prefix}District`],
    state: record[`${prefix}State`],
  };
};

/** Requests to merge serial numbers of the same person into one. */
export function MemkeyMergeReviewList({ applied }: ListProps) {
  const family = useFamilyDialog((code) => `Family code : ${code}`, fetchFamilyDetails);
  const worker = useWorkerSheet();
  const statusText = useStatusText();
  const { secondaryText } = useThemeColors();

  const recordRows = (record: SerialMergeRecord, serialLabel: string, reviewerLabel: string) => [
    { label: serialLabel, value: record.memKey, copy: COPIED },
    {
      label: 'Family Code',
      value: record.familyCode,
      onPress: () => family.show(record.familyCode!),
    },
    { label: 'Philanthropy Name', value: record.philanthropyName },
    { label: 'Full Name', value: record.dikshyarthiName, title: true },
    { label: 'Guardian Name', value: record.guardianName },
    { label: 'Ritwik Name', value: record.ritwikName },
    { label: 'Address', value: record.permanentAddress },
    { label: 'Status', value: statusText(record.currentRecordStatus), empty: '---' },
    {
      label: 'FW Updated By',
      value: record.fwUpdatedBy,
      onPress: () => worker.show(workerOf(record, 'FW')),
    },
    {
      label: reviewerLabel,
      value: record.daReviewedBy,
      onPress: () => worker.show(workerOf(record, 'DA')),
    },
    { label: 'Comments', value: record.comments, empty: 'N/A' },
  ];

  return (
    <>
      <MergeList
        // Remount for each filter: a look-up still in flight must not open a request of the former
        // list.
        key={applied.turn}
        list={useSerialMerges(applied)}
        header={
          <PrimaryText style={{ color: secondaryText }}>
            {`Requests of source type ${sourceOf(applied.query)} only. Choose another one in the filter.`}
          </PrimaryText>
        }
        keyOf={({ memKey }) => memKey}
        rowsOf={(request) => [
          { label: 'SL. No.', value: request.memKey, copy: COPIED },
          { label: 'Full Name', value: request.fullName, title: true },
          { label: 'DA Name', value: request.DA_name },
          { label: 'Member code', value: request.memberCode },
          { label: 'FW Name', value: request.FW_name },
          { label: 'Pincode', value: request.pincode },
          { label: 'Status', value: statusText(request.currentRecordStatus), empty: '---' },
        ]}
        load={(request, signal) => fetchSerialMerge(request, applied.query, signal)}
        titleOf={() => 'Merged memkey review'}
        draw={(_request, { primary, parts }) => (
          <>
            {primary && (
              <Section
                title="Primary"
                empty="--"
                rows={recordRows(primary, 'Serial No.', 'DA Updated By')}
              />
            )}
            {parts.map((part, index) => (
              <Section
                key={index}
                title={`Requested ${index + 1} / ${parts.length}`}
                empty="--"
                rows={recordRows(
                  part,
                  `Serial No. ${index + 1} / ${parts.length}`,
                  'DA Reviewed By',
                )}
              />
            ))}
          </>
        )}
        choiceOf={({ memKey, dikshyarthiName }) => ({
          title: String(memKey),
          label: 'Full Name',
          name: dikshyarthiName,
        })}
        wording={wording}
        send={(request, decision, seen) =>
          sendSerialMergeReview({ request, seen, decision, filter: applied.query })
        }
      />
      {family.dialog}
      {worker.sheet}
    </>
  );
}
