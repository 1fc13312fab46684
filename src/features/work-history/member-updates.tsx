import { memo, useState } from 'react';

import { formatDate } from '@/common/dates';
import { navigate } from '@/common/navigation';
import { useMayUpdate } from '@/features/member-update';
import { useSession } from '@/session/context';
import { AreaLine } from '@/shared-views/areas/area-line';
import { WORK_HISTORY_STATES } from '@/shared-views/areas/states';
import { RecordCard } from '@/shared-views/cards/record-card';
import { isRejected, updatedAs } from '@/shared-views/members/record-status';
import type { MemberDetails } from '@/shared-views/members/records';
import { useMemberDetails } from '@/shared-views/members/use-member-details';
import { useStatusText } from '@/shared-views/members/use-status-text';
import { ChoiceField } from '@/ui/forms/choice';
import { SearchField } from '@/ui/forms/search-field';
import { PagedList } from '@/ui/paged-list';

import { HistoryFilterPanel, StatusField } from './filter-panel';
import { UpdateHistoryDetails } from './history-details';
import type { HistoryProps } from './history-props';
import { useUpdates } from './queries';
import { idOfUpdate, isNewer, type MemberUpdateRow } from './records';

/** The corrections that the worker has filed; a rejected one can be filed again. */
export function UpdatedDataScreen({ tab, filter }: HistoryProps) {
  const ownState = useSession().userInfo?.state_name ?? undefined;
  const { draft, edit } = filter;
  const list = useUpdates(filter.applied, ownState);
  const details = useUpdateDetails(list.rows);
  return (
    <>
      <PagedList
        list={list}
        refreshable={false}
        rowHeight={420}
        // The list has the corrections of one state only: a worker may have filed others elsewhere.
        header={<AreaLine area={{ state: filter.applied.query.state ?? ownState }} />}
        keyOf={(row, index) => idOfUpdate(row) ?? String(index)}
        renderItem={({ item }) => (
          <UpdateCard
            update={item}
            onMore={details.show}
            loading={String(item.memberKey) === details.loadingSerial}
          />
        )}
      />
      {details.sheet}
      <HistoryFilterPanel {...filter.panel} onClear={undefined} submitTitle="Apply Filters">
        <ChoiceField
          label="Select State"
          title="Select State"
          prompt="Select"
          rows={WORK_HISTORY_STATES}
          value={draft.state ?? ownState}
          onChoose={(state) => edit({ state })}
          onClear={draft.state ? () => edit({ state: undefined }) : undefined}
          optional
        />
        <StatusField tab={tab} filter={filter} />
        <SearchField
          label="Search by name"
          placeholder="Enter name"
          value={draft.name ?? ''}
          onChangeText={(name) => edit({ name })}
          onSearch={filter.panel.onSubmit}
        />
        <SearchField
          label="Search by address"
          placeholder="Enter Address"
          value={draft.address ?? ''}
          onChangeText={(address) => edit({ address })}
          onSearch={filter.panel.onSubmit}
        />
      </HistoryFilterPanel>
    </>
  );
}

/**
 * A correction with the present status of the member's record, which decides whether it can be
 * filed again. An older correction can't: it would undo the newer ones.
 */
function useUpdateDetails(updates: MemberUpdateRow[]) {
  const mayUpdate = useMayUpdate();
  const [chosen, setChosen] = useState<MemberUpdateRow>();
  const recordOf = ([member]: MemberDetails[]) => ({
    ...chosen!,
    recordStatus: member?.recordStatus,
    ritwikName: member?.ritwikName,
    rejectedReasonByDA: member?.rejectedReasonByDA,
  });
  const details = useMemberDetails({
    draw: (members) => <UpdateHistoryDetails record={recordOf(members)} />,
    action: (members) => {
      const memberData = recordOf(members);
      if (!mayUpdate || !isRejected(memberData.recordStatus)) return undefined;
      if (updates.some((update) => isNewer(update, memberData))) return undefined;
      return {
        title: 'Re-Submit',
        onPress: () => navigate('ReSubmit', { screen: 'UpdateStepper', params: { memberData } }),
      };
    },
  });

  function show(update: MemberUpdateRow) {
    setChosen(update);
    details.show({
      serial: String(update.memberKey),
      state: update.permanentState ?? undefined,
    });
  }
  return { ...details, show };
}

type CardProps = {
  update: MemberUpdateRow;
  onMore: (update: MemberUpdateRow) => void;
  /** The request for the member's record is in flight. */
  loading: boolean;
};

const UpdateCard = memo(function UpdateCard({ update, onMore, loading }: CardProps) {
  const statusText = useStatusText();
  const rejected = isRejected(update.recordStatus);
  const address = [update.permanentAddressLine1, update.permanentPin].filter(Boolean).join();
  return (
    <RecordCard
      empty="--"
      rows={[
        { label: 'SL. NO', value: update.memberKey, copy: true },
        { label: 'Name', value: update.fullName, title: true },
        { label: 'Gurdian Name', value: update.guardianName },
        { label: 'Initiation date', value: update.memberShipDate },
        { label: 'Pincode', value: update.permanentPin },
        { label: 'Address', value: address },
        { label: 'Updated as', value: updatedAs[String(update.memStatus)] ?? 'NA' },
        { label: 'Updated on', value: formatDate(update.updatedAt) },
        {
          label: 'Member status',
          value: statusText(update.recordStatus),
          critical: true,
          when: rejected,
        },
        { label: 'Rejected reason', value: update.rejectedReason, empty: '---', when: rejected },
      ]}
      actions={[
        {
          title: 'More Details',
          onPress: () => onMore(update),
          busy: loading,
          when: Boolean(update.memberKey),
        },
      ]}
    />
  );
});
