import { navigate } from '@/common/navigation';
import { toastRef } from '@/common/toast';
import { useSession } from '@/session/context';
import { useStatusText } from '@/shared-views/members/use-status-text';
import { RecordCard } from '@/shared-views/cards/record-card';

import { useUpdateRecord } from './queries';
import { mayCorrect, type MemberSearchResult } from './records';

/** One found member, with the way to the form for those who may correct the record now. */
export function RenderMemUpdate({ member }: { member: MemberSearchResult }) {
  const { userInfo } = useSession();
  const statusText = useStatusText();
  const right = mayCorrect(member, userInfo?.id);
  const { run: openRecord, busy } = useUpdateRecord((record) =>
    navigate('UpdateStepper', { memberData: record }),
  );

  function onClickSubmit() {
    if (right === 'yes') return openRecord(member.memberKey);
    const text = 'Another correction of this record may be pending. It can’t be updated now.';
    toastRef.current?.show({ type: 'error', text, duration: 4000 });
  }

  return (
    <RecordCard
      rows={[
        { label: 'SL.NO', value: member.memberKey, copy: 'copied' },
        { label: 'Devotee Name', value: member.fullName, title: true },
        { label: 'Guardian name', value: member.guardianName },
        { label: 'Address', value: member.permanentAddressLine1 || member.addressPermanent },
        { label: 'Initiation date', value: member.memberShipDate },
        { label: 'Status', value: member.statusDesc || statusText(member.recordStatus) },
      ]}
      actions={[
        {
          title: right === 'no' ? 'Updated' : 'Update',
          filled: true,
          disabled: right === 'no',
          busy,
          onPress: onClickSubmit,
        },
      ]}
    />
  );
}
