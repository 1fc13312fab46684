import { useState } from 'react';

import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { HorizontalChipGroup } from '@/ui/chips';
import { DateTimePicker } from '@/ui/forms/date-field';
import { Dialog } from '@/ui/layers/dialog';

import { CUSTOM, daysWithin, ranges, type CustomRange, type RitwikReportPeriod } from './records';

const noRange: CustomRange = { start: null, end: null };

/** The days of the open year: all of them, a quarter, or a range of the user's own. */
export function useDays(period: RitwikReportPeriod | null) {
  const [range, setRange] = useState<string>();
  const [custom, setCustom] = useState(noRange);
  const [choosing, setChoosing] = useState(false);
  const { start, end } = custom;

  function reset() {
    setRange(undefined);
    setCustom(noRange);
  }

  function applyRange() {
    if (!start || !end) return;
    if (start > end) setCustom({ start: end, end: start });
    setChoosing(false);
  }

  const chips = (
    <HorizontalChipGroup
      tabs={ranges}
      selected={range}
      onSelect={(chip) => {
        setRange(chip === range && chip !== CUSTOM ? undefined : chip);
        setChoosing(chip === CUSTOM);
      }}
    />
  );
  const dialog = (
    <Dialog open={choosing} onClose={() => setChoosing(false)} title="Custom Range">
      <DateTimePicker
        label="From Date"
        placeholder="Choose start date"
        value={start}
        onChange={(day) => setCustom({ ...custom, start: day })}
      />
      <DateTimePicker
        label="End Date"
        placeholder="Choose end date"
        value={end}
        onChange={(day) => setCustom({ ...custom, end: day })}
      />
      <PrimaryButton title="Apply" disabled={!start || !end} onPress={applyRange} />
      <ButtonOpacity
        label="Cancel"
        onPress={() => {
          setChoosing(false);
          setRange(undefined);
        }}
      />
    </Dialog>
  );
  return { shown: daysWithin(period?.details ?? [], range, custom), chips, dialog, reset };
}
