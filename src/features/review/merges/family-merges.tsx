import { Section } from '@/shared-views/cards/record-card';

import type { ListProps } from '../records';
import { useFamilyDialog } from '../use-family-dialog';
import { COPIED, MergeList } from './merge-list';
import {
  fetchFamilyDetails,
  fetchFamilyMerge,
  sendFamilyMergeReview,
  useFamilyMerges,
} from './queries';

const wording = {
  approve: 'Are you sure you want to approve this FC merge?',
  choose: 'Please select one or more FCs that you want to approve merge for',
  reject: 'Are you sure you want to reject this FC merge entirely?',
  leadsToApproval: true,
};

/** Requests to merge further family codes into the record of one serial number. */
export function MergeFCReviewList({ applied }: ListProps) {
  const family = useFamilyDialog((code) => `Family code : ${code}`, fetchFamilyDetails);
  const familyCode = (code?: string | null) => ({
    value: code,
    onPress: () => family.show(code!),
  });
  return (
    <>
      <MergeList
        // Remount for each filter: a look-up still in flight must not open a request of the former
        // list.
        key={applied.turn}
        list={useFamilyMerges(applied)}
        keyOf={({ memkey }) => memkey}
        rowsOf={(request) => [
          { label: 'SL. No.', value: request.memkey, copy: COPIED },
          { label: 'Full Name', value: request.fullName, title: true },
          { label: 'Guardian Name', value: request.guardianName },
          { label: 'Ritwik name', value: request.ritwikName },
          { label: 'Req. by', value: request.reqBy },
          { label: 'Address', value: request.address },
        ]}
        load={fetchFamilyMerge}
        titleOf={({ memkey }) => `Review Merge FC -\n${memkey}`}
        draw={(request, { parts }) => (
          <>
            <Section
              title="Member"
              empty="---"
              rows={[
                { label: 'Family code', ...familyCode(request.familyCode) },
                { label: 'SL No.', value: request.memkey, copy: COPIED },
                { label: 'Full Name', value: request.fullName, title: true },
                { label: 'Guardian Name', value: request.guardianName },
                { label: 'Ritwik Name', value: request.ritwikName },
                { label: 'Address', value: request.address },
                { label: 'Requested By', value: request.reqBy },
              ]}
            />
            {parts.map((part, index) => (
              <Section
                key={index}
                title={`Requested ${index + 1} / ${parts.length}`}
                rows={[
                  { label: `Family code - ${index + 1}`, ...familyCode(part.familyCode) },
                  { label: 'Member Name', value: part.phlName, empty: '---' },
                  { label: 'Comments', value: part.comments, empty: 'N/A' },
                ]}
              />
            ))}
          </>
        )}
        choiceOf={({ familyCode, memberCode, phlName }) => ({
          title: familyCode ?? memberCode,
          label: 'Member',
          name: phlName,
        })}
        wording={wording}
        send={(request, decision, seen) =>
          sendFamilyMergeReview({ request, seen, decision, filter: applied.query })
        }
      />
      {family.dialog}
    </>
  );
}
