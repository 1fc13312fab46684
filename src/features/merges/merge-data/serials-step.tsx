import { useQuery } from '@tanstack/react-query';

import { showError } from '@/common/toast';
import { RecordCard } from '@/shared-views/cards/record-card';
import { findBySerial } from '@/shared-views/members/find-by-serial';
import type { MemberSearchResult } from '@/shared-views/members/records';
import { useFoundMemberRows } from '@/shared-views/members/use-found-member-rows';
import { EmptyText } from '@/ui/empty-text';
import { SearchField } from '@/ui/forms/search-field';
import type { StepProps } from '@/ui/forms/step-form';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';

import { checkSerial, serialHistory } from '../queries';
import { COPIED, isSame, SERIAL_LENGTH } from '../records';
import { useSearchLookup } from '../use-search-lookup';
import { DuplicatesStep } from './duplicates-step';
import { waitsForReview, type MergeForm } from './records';
import { refusalOf, serialRefusals } from './refusals';
import { uniquePush } from './request';
import { useAddition } from './use-addition';

const WAIT =
  'Please wait a bit; you cannot make more serial number merge requests until at least one request has been reviewed.';

/** The serial numbers under which the member is registered besides the primary one. */
export function AddSLNo({ form }: StepProps<MergeForm>) {
  const { subject, serials } = form.state.data;
  const rowsOf = useFoundMemberRows(COPIED);
  const history = useQuery(serialHistory(subject));
  const { merges = [], records, primaryMemKey } = history.data ?? {};

  const addition = useAddition<MemberSearchResult>({
    name: subject.fullName,
    nameOf: ({ fullName }) => fullName ?? '',
    sounds: 2,
    refusalOf: (record) =>
      history.data && refusalOf(serialRefusals, record, form.state.data, history.data),
    closesAtOnce: true,
    check: ({ memberKey }) => checkSerial(memberKey),
    keyOf: ({ memberKey }) => memberKey,
    onAdmitted: (record) =>
      form.setFields((data) => ({
        serials: uniquePush(data.serials, record, (one, other) =>
          isSame(one.memberKey, other.memberKey),
        ),
      })),
  });

  function openSearch() {
    if (!history.data || !waitsForReview(history.data)) return addition.openSearch();
    showError(WAIT);
  }

  const partOf = (record: MemberSearchResult) => ({
    key: `${record.memberKey}`,
    rows: rowsOf(record).slice(0, 4),
  });

  return (
    <DuplicatesStep
      prompt="Please add all the duplicate serial numbers for the dikshyarthi, if any!"
      primary={{ label: 'Primary serial number*', value: primaryMemKey ?? subject.serial }}
      history={history}
      partTitle="Duplicate SL. No - "
      parts={
        records && [
          ...records.map(partOf),
          ...serials.map((record) => ({
            ...partOf(record),
            onRemove: () =>
              form.setFields((data) => ({
                serials: data.serials.filter((one) => one !== record),
              })),
          })),
        ]
      }
      addTitle="Add Serial no."
      onAdd={openSearch}
      earlierHead="SL. No."
      earlierTitle="Serial number information"
      earlier={merges.map(({ memKey, statusId, fullName, guardianName }) => ({
        code: memKey,
        status: statusId,
        rows: [
          { label: 'SL. NO.', value: memKey },
          { label: 'Member Name', value: fullName },
          { label: 'Guardian Name', value: guardianName },
        ],
      }))}
    >
      <SerialSearch
        key={addition.search.turn}
        open={addition.search.open}
        onClose={addition.search.onClose}
        isBusy={addition.isBusy}
        onSelect={addition.add}
      />
      {addition.question}
    </DuplicatesStep>
  );
}

type SearchProps = {
  open: boolean;
  onClose: () => void;
  isBusy: (record: MemberSearchResult) => boolean;
  onSelect: (record: MemberSearchResult) => void;
};

function SerialSearch({ open, onClose, isBusy, onSelect }: SearchProps) {
  const rowsOf = useFoundMemberRows(COPIED);
  const { found, unchanged, field } = useSearchLookup(findBySerial, {
    keeps: { whenEmptied: true },
  });
  const records = found?.result ?? [];
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title="Search serial number to add"
      height="90%"
      takesTyping
      header={
        <SearchField
          autoFocus
          placeholder="Enter serial number"
          keyboardType="number-pad"
          maxLength={SERIAL_LENGTH}
          {...field}
        />
      }
    >
      <SheetScroll>
        {records.map((record) => (
          <RecordCard
            key={record.memberKey}
            rows={rowsOf(record)}
            actions={[
              {
                title: 'Select data',
                filled: true,
                busy: isBusy(record),
                onPress: () => onSelect(record),
              },
            ]}
          />
        ))}
        {records.length === 0 && (
          <EmptyText>
            {found && unchanged ? 'No details found' : 'Search a serial number'}
          </EmptyText>
        )}
      </SheetScroll>
    </Sheet>
  );
}
