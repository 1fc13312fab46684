import { formatDate } from '@/common/dates';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { DateTimePicker } from '@/ui/forms/date-field';
import { SecondaryInput } from '@/ui/forms/field';
import { FilterPanel } from '@/ui/layers/filter-panel';

import { useBankAccounts } from './queries';
import { getFinancialYearDates } from './records';
import type { useSlipFilter } from './use-slip-filter';

type Props = { filter: ReturnType<typeof useSlipFilter> };

/** Narrows the payments of the area on screen by end date and by bank. */
export function SlipFilterPanel({ filter: { draft, edit, panel } }: Props) {
  const { startDate, endDate } = getFinancialYearDates();
  const banks = useBankAccounts();
  return (
    <FilterPanel {...panel} title="Settlement" submitTitle="Apply Filters">
      <SecondaryInput fixed label="From date" value={formatDate(startDate)} />
      <DateTimePicker
        label="End Date"
        placeholder="Choose start date"
        maximumDate={endDate}
        value={draft.end === undefined ? endDate : draft.end}
        onChange={(end) => edit({ end })}
      />
      <ChoiceField
        label="Select Bank"
        title="Select Bank"
        prompt="Select"
        // After an empty answer, opening the field asks again.
        {...rowsFrom(banks, banks.data?.length ? Infinity : 0)}
        text={({ bankName }) => bankName}
        asWritten
        value={draft.bank?.bankName}
        isChosen={({ sbamId }) => sbamId === draft.bank?.sbamId}
        onChoose={(bank) => edit({ bank })}
        onClear={() => edit({ bank: undefined })}
        optional
      />
    </FilterPanel>
  );
}
