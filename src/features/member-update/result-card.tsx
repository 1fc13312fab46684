import { toastRef } from '@/common/toast';
import { useIsMe } from '@/session/use-is-me';
import { RecordCard } from '@/shared-views/cards/record-card';
import { useStatusText } from '@/shared-views/members/use-status-text';

import { mayCorrect, type MemberSearchResult } from './records';

type Props = {
  member: MemberSearchResult;
  /** Opens the form. */
  onUpdate: (memberKey: number) => void;
  /** The record to be corrected is on its way. */
  loading: boolean;
};

/** One found member, with the way to the form for those who may correct the record now. */
export function RenderMemUpdate({ member, onUpdate, loading }: Props) {
  const isMe = useIsMe();
  const statusText = useStatusText();
  const right = mayCorrect(member, isMe(member.updatedBy));

  function onClickSubmit() {
    if (right === 'yes') return onUpdate(member.memberKey);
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
          busy: loading,
          onPress: onClickSubmit,
        },
      ]}
    />
  );
}
