import { daysAgo } from '@/common/dates';
import { showError } from '@/common/toast';
import { DateTimePicker } from '@/ui/forms/date-field';
import { SecondaryInput } from '@/ui/forms/field';

/** The days whose work counts: "2024-03-05", or empty. */
export type Days = { fromDate: string; toDate: string };

type Props = {
  days: Days;
  onChange: (days: Partial<Days>) => void;
  /** The latest day that can be chosen as the end. */
  last: string;
};

const FIRST_DAY = '2022-10-01';

/** Narrows a leaderboard to the work of some days. */
export function EffortDays({ days: { fromDate, toDate }, onChange, last }: Props) {
  function chooseEnd(day: string | null) {
    if (day && day < fromDate) showError('Select the date which is greater than From date');
    else if (day === fromDate) showError('The select date will be not equal with From date');
    else onChange({ toDate: day ?? '' });
  }

  return (
    <>
      <DateTimePicker
        label="From date"
        placeholder="Select a date"
        value={fromDate}
        onChange={(day) => onChange(day ? { fromDate: day } : { fromDate: '', toDate: '' })}
        minimumDate={FIRST_DAY}
        maximumDate={daysAgo(1)}
      />
      {fromDate ? (
        <DateTimePicker
          label="To date"
          placeholder="Select a date"
          value={toDate}
          onChange={chooseEnd}
          minimumDate={FIRST_DAY}
          maximumDate={last}
        />
      ) : (
        <SecondaryInput
          label="To date"
          prompt="Select from date first"
          icon="calendar-today"
          onPress={() => showError('Select a from date first')}
        />
      )}
    </>
  );
}
