import { memo } from 'react';

import { AppImages } from '@/ui/icons/images';

import { DataRender } from '../record-card';
import type { PhilRecord } from '../records';

/** What a card's buttons do. Memoized functions, so that only a changed card re-renders. */
type NameActions = {
  family: (familyCode: string) => void;
  edit: (record: PhilRecord) => void;
  search: (record: PhilRecord) => void;
  assign: (record: PhilRecord) => void;
};

type Props = {
  record: PhilRecord;
  actions: NameActions;
  /** A correction is in flight, and locks the record against other writes. */
  saving: boolean;
};

/** A record to be matched. After a search for its member, it can be given to a worker. */
export const NameCard = memo(function NameCard({ record, actions, saving }: Props) {
  const isFree = !record.assignedFwId;
  const shared = { iconOnly: isFree, busy: saving, disabled: record.isAssigned };
  return (
    <DataRender
      record={record}
      list="names"
      onFamily={actions.family}
      actions={[
        {
          ...shared,
          title: 'Edit',
          icon: isFree ? AppImages.pencil : undefined,
          onPress: () => actions.edit(record),
        },
        {
          ...shared,
          title: 'Search',
          icon: isFree ? AppImages.search : undefined,
          onPress: () => actions.search(record),
        },
        {
          title: 'Assign',
          filled: true,
          disabled: !record.enable,
          when: isFree,
          onPress: () => actions.assign(record),
        },
      ]}
    />
  );
});
