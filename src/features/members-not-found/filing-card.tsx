import { memo } from 'react';

import { formatDateOnly, parseYMDToDate } from '@/common/dates';
import { useIsMe } from '@/session/use-is-me';
import { RecordCard } from '@/shared-views/cards/record-card';
import { AppImages } from '@/ui/icons/images';

import { useFilingStatus } from './queries';
import { isOpen, type KXNFRecord } from './records';

type Press = (filing: KXNFRecord) => void;

type Props = { item: KXNFRecord; managePress: Press; editPress: Press; deletePress: Press };

/** A filing; its worker may change it as long as it is open. */
export const KXNFmembers = memo(function KXNFmembers(props: Props) {
  const { item, managePress, editPress, deletePress } = props;
  const isMe = useIsMe();
  const status = useFilingStatus(item);
  const mayChange = isMe(item.submittedBy) && isOpen(item);
  const day = parseYMDToDate(item.lastUpdatedAt);
  return (
    <RecordCard
      rows={[
        { label: 'SL. No', value: item.memKey, copy: true, empty: '---' },
        { label: 'Full name', value: item.dikshyarthiName, empty: '--', title: true },
        { label: 'Guardian name', value: item.guardianName, empty: '--' },
        { label: 'Family code', value: item.familyCode },
        { label: 'KXNF Status', value: status },
        { label: 'Submitted by', value: item.submittedByUserName },
        { label: 'Submitted on', value: day && formatDateOnly(day), empty: '--' },
      ]}
      actions={[
        {
          title: 'Edit',
          icon: AppImages.pencil,
          iconOnly: true,
          when: mayChange,
          onPress: () => editPress(item),
        },
        {
          title: 'Delete',
          icon: AppImages.deletebin,
          iconOnly: true,
          when: mayChange,
          onPress: () => deletePress(item),
        },
        { title: 'More details', onPress: () => managePress(item) },
      ]}
    />
  );
});
