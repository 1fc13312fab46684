import { StyleSheet, View } from 'react-native';

import { monthName } from '@/common/dates';
import { isRemark, plainSigns } from '@/common/input';
import { showError } from '@/common/toast';
import { ButtonOpacity } from '@/ui/buttons';
import { ChoiceField } from '@/ui/forms/choice';
import { DateTimePicker } from '@/ui/forms/date-field';
import { SecondaryInput } from '@/ui/forms/field';
import type { StepProps } from '@/ui/forms/step-form';
import { TextInput } from '@/ui/forms/text-input';
import { PrimaryText } from '@/ui/text';

import type { KXNFForm } from '../records';
import { daysUntil, isOldEnough, monthsUntil, yearsUntil } from './initiation-date';
import { useLatestInitiationDate } from './use-latest-initiation-date';

/** When the member was born and initiated, and the worker's comments. */
export function SummaryInfo({ form }: StepProps<KXNFForm>) {
  const { state, setField, setFields } = form;
  const { dob, comments } = state.data;
  return (
    <>
      <DateTimePicker
        label="Select date of birth* :"
        placeholder="Select birth date"
        value={dob}
        onChange={(day) => {
          // Reset the initiation: its year was validated against the former date of birth.
          if (day !== dob) setFields({ dob: day ?? '', year: null, month: null, day: '' });
        }}
        error={state.errors.dob}
      />
      <InitiationDate form={form} />
      <TextInput
        label="Comments(optional) :"
        placeholder="Add comments"
        multiline
        maxLength={100}
        value={comments ?? ''}
        clean={plainSigns}
        accepts={isRemark}
        onChangeText={(text) => setField('comments', text)}
      />
    </>
  );
}

/** A year, and the month and day if known, up to the latest initiation date that can be filed. */
function InitiationDate({ form }: StepProps<KXNFForm>) {
  const { state, setFields } = form;
  const { dob, year, month, day } = state.data;
  const last = useLatestInitiationDate() ?? new Date();

  function chooseYear(chosen: number) {
    setFields({ month: null, day: '' });
    if (!dob) showError('please select date of birth');
    else if (isOldEnough(dob, chosen)) setFields({ year: chosen });
    else showError('select year must be at least 8 years older than the date of birth');
  }

  return (
    <View style={styles.date}>
      <PrimaryText>Select approx initiation date of dikshya* :</PrimaryText>
      <View>
        <ChoiceField
          {...field('Year*')}
          rows={yearsUntil(last)}
          search={{ digits: 4 }}
          value={year ? String(year) : null}
          onChoose={chooseYear}
          error={state.errors.year}
        />
        <Clear
          name="Year*"
          disabled={!year}
          onPress={() => setFields({ year: null, month: null, day: '' })}
        />
      </View>
      <View style={styles.row}>
        <View style={styles.month}>
          {year ? (
            <ChoiceField
              {...field('Month')}
              rows={monthsUntil(last, year)}
              text={monthName}
              value={month ? monthName(month) : null}
              onChoose={(chosen) => setFields({ month: chosen, day: '' })}
            />
          ) : (
            <SecondaryInput {...field('Month')} onPress={() => showError('Please specify year')} />
          )}
          <Clear
            name="Month"
            disabled={!month}
            onPress={() => setFields({ month: null, day: '' })}
          />
        </View>
        <View style={styles.day}>
          {year && month ? (
            <ChoiceField
              {...field('Day')}
              rows={daysUntil(last, year, month)}
              search={{ digits: 2 }}
              value={day}
              onChoose={(chosen) => setFields({ day: String(chosen) })}
            />
          ) : (
            <SecondaryInput {...field('Day')} onPress={() => showError('Please specify month')} />
          )}
          <Clear name="Day" disabled={!day} onPress={() => setFields({ day: '' })} />
        </View>
      </View>
    </View>
  );
}

type ClearProps = { name: string; disabled: boolean; onPress: () => void };

const Clear = ({ name, ...link }: ClearProps) => (
  <ButtonOpacity label="Clear" aria-label={`Clear ${name}`} style={styles.clear} {...link} />
);

const field = (label: string) => ({
  label,
  title: `Select ${label.replace('*', '').toLowerCase()}`,
  prompt: 'Select',
  asWritten: true,
  optional: true,
});

const styles = StyleSheet.create({
  date: { gap: 12 },
  row: { flexDirection: 'row', gap: 12 },
  month: { flex: 3 },
  day: { flex: 2 },
  clear: { minHeight: 44, alignSelf: 'flex-start', justifyContent: 'center' },
});
