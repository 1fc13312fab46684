import { TOAST_MS, toastRef } from '@/common/toast';
import { useIsMe } from '@/session/use-is-me';
import { RecordCard } from '@/shared-views/cards/record-card';
import type { MemberSearchResult } from '@/shared-views/members/records';
import { useFoundMemberRows } from '@/shared-views/members/use-found-member-rows';

import { correctionPermission, MAY_BE_PENDING } from './records';

type Props = {
  member: MemberSearchResult;
  onUpdate: (memberKey: number) => void;
  /** The request for the record is in flight. */
  loading: boolean;
};

/** One found member. The button opens the form if the user may correct the record now. */
export function RenderMemUpdate({ member, onUpdate, loading }: Props) {
  const isMe = useIsMe();
  const rowsOf = useFoundMemberRows('copied');
  const right = correctionPermission(member, isMe(member.updatedBy));

  function onClickSubmit() {
    if (right === 'yes') return onUpdate(member.memberKey);
    toastRef.current?.show({ type: 'error', text: MAY_BE_PENDING, duration: TOAST_MS.long });
  }

  return (
    <RecordCard
      rows={rowsOf(member)}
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
