import { memo } from 'react';

import { formatDate } from '@/common/dates';
import { digits } from '@/common/input';
import { withoutZeros } from '@/common/numbers';
import { RecordCard } from '@/shared-views/cards/record-card';
import { isRejected } from '@/shared-views/members/record-status';
import { useMemberDetails } from '@/shared-views/members/use-member-details';
import { useStatusText } from '@/shared-views/members/use-status-text';
import { SearchField } from '@/ui/forms/search-field';
import { PagedList } from '@/ui/paged-list';

import { HistoryFilterPanel, PlaceFields, StatusField } from './filter-panel';
import { UpdateHistoryDetails } from './history-details';
import type { HistoryProps } from './history-props';
import { useReviews } from './queries';
import { isSentBack, type ReviewHistoryRow } from './records';

/** The decisions of reviewers: the initial ones of the districts, or the final ones. */
export function DistrictReviewScreen({ tab, filter }: HistoryProps) {
  const type = tab === 'District Review History' ? 'initial' : 'final';
  const list = useReviews(type, filter.applied);
  const details = useMemberDetails({
    draw: (members) =>
      members.map((member, index) => <UpdateHistoryDetails key={index} record={member} />),
  });
  const openRecord = ({ memKey, state }: ReviewHistoryRow) =>
    details.show({ serial: String(memKey), state: state ?? undefined });
  return (
    <>
      <PagedList
        list={list}
        refreshable={false}
        rowHeight={340}
        keyOf={(_, index) => String(index)}
        renderItem={({ item }) => (
          <ReviewCard
            review={item}
            onMore={openRecord}
            loading={String(item.memKey) === details.loadingSerial}
          />
        )}
      />
      {details.sheet}
      <HistoryFilterPanel {...filter.panel}>
        <PlaceFields tab={tab} filter={filter} />
        <SearchField
          label="Search Serial Number"
          placeholder="Enter Serial Number"
          keyboardType="number-pad"
          value={filter.draft.serial ?? ''}
          onChangeText={(typed) => filter.edit({ serial: digits(typed) })}
          onSearch={filter.panel.onSubmit}
        />
        <StatusField tab={tab} filter={filter} />
      </HistoryFilterPanel>
    </>
  );
}

type CardProps = {
  review: ReviewHistoryRow;
  onMore: (review: ReviewHistoryRow) => void;
  /** The request for the member's record is in flight. */
  loading: boolean;
};

const ReviewCard = memo(function ReviewCard({ review, onMore, loading }: CardProps) {
  const statusText = useStatusText();
  const { recordStatus } = review;
  const known = withoutZeros(review);
  return (
    <RecordCard
      empty="--"
      rows={[
        { label: 'SL. NO', value: known.memKey, copy: true },
        { label: 'Name', value: known.dikshyarthiName, title: true },
        { label: 'Guardian name', value: known.guardianName },
        { label: 'State', value: known.state },
        { label: 'District', value: known.district },
        { label: 'Reviewed On', value: formatDate(known.modifiedDate) },
        {
          label: 'Reviewed as',
          value: statusText(recordStatus),
          critical: isSentBack(recordStatus),
        },
        { label: 'Rejected reason', value: known.rejectReason, when: isRejected(recordStatus) },
      ]}
      actions={[
        {
          title: 'More Details',
          onPress: () => onMore(review),
          busy: loading,
          when: Boolean(known.memKey),
        },
      ]}
    />
  );
});
