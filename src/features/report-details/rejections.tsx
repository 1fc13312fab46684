import { useState } from 'react';

import { URLS } from '@/api/urls';
import type { ScreenProps } from '@/common/navigation';
import { isRejected } from '@/shared-views/members/record-status';
import { useStatusText } from '@/shared-views/members/use-status-text';
import { ChoiceSheet } from '@/ui/forms/choice';
import { AppImages } from '@/ui/icons/images';

import { FigureDetails } from './figure-details';
import { useAllRows } from './queries';
import { capitalized } from './titles';

type Text = string | number | null;

type RejectedMember = {
  memKey?: Text;
  dikshyarthiName?: Text;
  guardianName?: Text;
  permState?: Text;
  permDistrict?: Text;
  permPincode?: Text;
  permAddress?: Text;
  /** A code of the status catalogue. */
  status?: Text;
};

/** Who has rejected a correction. */
const types = [
  { title: 'All', value: '' },
  { title: 'DA Rejected', value: 'DARejected' },
  { title: 'SU Rejected', value: 'SURejected' },
];

/** The members whose corrections by one worker were rejected. */
export function RejectionsRepoDetails({ route }: ScreenProps<'rejectionDetails'>) {
  const { user_name, userId, state_name, district_name } = route.params.data;
  const [type, setType] = useState(types[0]);
  const [choosing, setChoosing] = useState(false);
  const statusText = useStatusText();
  const list = useAllRows<RejectedMember>(URLS.rejectionsReportDetails, {
    uiState: state_name,
    uiDistrict: district_name,
    userId,
    rejectionType: type.value,
  });
  return (
    <FigureDetails
      title={capitalized(user_name)}
      subtitle={type.value && type.title}
      icons={[
        {
          label: 'Type of rejection',
          path: AppImages.MasterSearch,
          onPress: () => setChoosing(true),
        },
      ]}
      list={list}
      card={(row) => [
        { label: 'SL. No', value: row.memKey, copy: true },
        { label: 'Name', value: row.dikshyarthiName, title: true },
        { label: 'Guardian Name', value: row.guardianName },
        { label: 'State', value: row.permState },
        { label: 'District', value: row.permDistrict },
        { label: 'Pincode', value: row.permPincode },
        { label: 'Address', value: row.permAddress },
        {
          label: 'Member status',
          value: statusText(row.status),
          critical: isRejected(row.status),
        },
      ]}
    >
      <ChoiceSheet
        open={choosing}
        onClose={() => setChoosing(false)}
        title="Type of rejection"
        rows={types}
        text={({ title }) => title}
        asWritten
        isChosen={(one) => one === type}
        onChoose={setType}
      />
    </FigureDetails>
  );
}
