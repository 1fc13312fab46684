import PlatformPicker from '@react-native-community/datetimepicker';
import { useState } from 'react';
import { Platform } from 'react-native';

import { formatDate, formatDateOnly, parseYMDToDate } from '@/common/dates';
import { useScheme } from '@/common/theme';

import { PrimaryButton } from '../buttons';
import { Dialog } from '../layers/dialog';
import type { DateFieldProps } from './date-field-type';
import { SecondaryInput } from './field';

/** A day, picked in the phone's own calendar. */
export function DateTimePicker(props: DateFieldProps) {
  const { label, value, onChange, placeholder = 'Select', error } = props;
  const [open, setOpen] = useState(false);
  const close = () => setOpen(false);
  const date = parseYMDToDate(value);
  const picker = {
    date: date ?? new Date(),
    minimumDate: parseYMDToDate(props.minimumDate) ?? undefined,
    maximumDate: parseYMDToDate(props.maximumDate) ?? undefined,
    onPick: (picked: Date) => {
      close();
      onChange(formatDateOnly(picked));
    },
  };
  return (
    <>
      <SecondaryInput
        label={label}
        value={formatDate(date)}
        prompt={placeholder}
        icon="calendar-today"
        error={error}
        onPress={() => setOpen(true)}
        onClear={() => onChange(null)}
      />
      {Platform.OS === 'ios' ? (
        <Dialog open={open} onClose={close} title={label} place="bottom">
          <Wheel {...picker} />
        </Dialog>
      ) : (
        open && (
          // Draws nothing here: it opens the system's dialog.
          <PlatformPicker
            mode="date"
            value={picker.date}
            minimumDate={picker.minimumDate}
            maximumDate={picker.maximumDate}
            onValueChange={(_, picked) => picker.onPick(picked)}
            onDismiss={close}
          />
        )
      )}
    </>
  );
}

type WheelProps = {
  date: Date;
  minimumDate?: Date;
  maximumDate?: Date;
  onPick: (date: Date) => void;
};

/** The iPhone's wheel reports every turn; only the button takes the day. */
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
      <PrimaryButton title="Confirm" onPress={() => onPick(turned)} />
    </>
  );
}
