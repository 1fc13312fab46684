import PlatformPicker from '@react-native-community/datetimepicker';
import { useState } from 'react';
import { Platform } from 'react-native';

import { formatDate, formatDateOnly, parseYMDToDate } from '@/common/dates';
import { useScheme } from '@/common/theme';
import { useLatestCallback } from '@/common/use-latest-callback';

import { PrimaryButton } from '../buttons';
import { Dialog } from '../layers/dialog';
import type { DateFieldProps } from './date-field-type';
import { SecondaryInput } from './field';

type Limits = { minimumDate?: Date; maximumDate?: Date };

/** The day that a calendar shows first. If the wheel isn't turned, "Confirm" takes this day. */
function startOf(date: Date | null, { minimumDate, maximumDate }: Limits) {
  const start = date ?? new Date();
  if (minimumDate && start < minimumDate) return minimumDate;
  return maximumDate && start > maximumDate ? maximumDate : start;
}

/** A day, picked in the phone's own calendar. */
export function DateTimePicker(props: DateFieldProps) {
  const { label, value, onChange, placeholder = 'Select', error } = props;
  const date = parseYMDToDate(value);
  /**
   * The day that the open calendar showed first. Android's picker loses the chosen day when a
   * re-render gives it another date or other callbacks.
   */
  const [start, setStart] = useState<Date | null>(null);
  const close = useLatestCallback(() => setStart(null));
  const pick = useLatestCallback((_event: unknown, picked: Date) => {
    close();
    onChange(formatDateOnly(picked));
  });
  const limits = {
    minimumDate: parseYMDToDate(props.minimumDate) ?? undefined,
    maximumDate: parseYMDToDate(props.maximumDate) ?? undefined,
  };
  return (
    <>
      <SecondaryInput
        label={label}
        value={formatDate(date)}
        prompt={placeholder}
        icon="calendar-today"
        error={error}
        onPress={() => setStart(startOf(date, limits))}
        onClear={() => onChange(null)}
      />
      {Platform.OS === 'ios' ? (
        <Dialog open={Boolean(start)} onClose={close} title={label} place="bottom">
          <Wheel date={startOf(date, limits)} {...limits} onPick={pick} />
        </Dialog>
      ) : (
        start && (
          // Draws nothing here: it opens the system's dialog.
          <PlatformPicker
            mode="date"
            value={start}
            {...limits}
            onValueChange={pick}
            onDismiss={close}
          />
        )
      )}
    </>
  );
}

type WheelProps = Limits & {
  date: Date;
  onPick: (event: unknown, date: Date) => void;
};

/** The iPhone's wheel reports every turn; only "Confirm" passes the day on. */
function Wheel({ date, minimumDate, maximumDate, onPick }: WheelProps) {
  const scheme = useScheme();
  const [turned, setTurned] = useState(date);
  return (
    <>
      <PlatformPicker
        mode="date"
        display="spinner"
        themeVariant={scheme}
        value={turned}
        minimumDate={minimumDate}
        maximumDate={maximumDate}
        onValueChange={(_, picked) => setTurned(picked)}
      />
      <PrimaryButton title="Confirm" onPress={() => onPick(null, turned)} />
    </>
  );
}
