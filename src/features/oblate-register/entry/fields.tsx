import { memo, type ComponentProps, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import { formatDate, formatDateOnly } from '@/common/dates';
import type { Form, FormState } from '@/common/form';
import { addressText, digits, rupees } from '@/common/input';
import { useThemeColors } from '@/common/theme';
import { useDebouncedValue } from '@/common/use-debounced-value';
import { configValue } from '@/session/config-values';
import { useSession } from '@/session/context';
import { DateTimePicker } from '@/ui/forms/date-field';
import { SecondaryInput } from '@/ui/forms/field';
import { TextInput } from '@/ui/forms/text-input';
import { PrimaryText } from '@/ui/text';

import type { EntryMode, EntryRecord } from './records';

export type FormOf<Data extends object> = Pick<Form<Data>, 'state' | 'setField' | 'setFields'>;

/**
 * A memoized part of a form, which only re-renders when one of its own fields changes: the forms
 * are long, and phones are slow. It must not read other fields, as they would be stale.
 */
export const memoByFields = <
  Props extends { form: { state: Pick<FormState<object>, 'data' | 'errors'> } },
>(
  fields: readonly string[],
  Part: ComponentType<Props>,
) =>
  memo(Part, (before, now) => {
    const valuesOf = ({ form }: Props, kind: 'data' | 'errors') =>
      form.state[kind] as Record<string, unknown>;
    const isSame = (kind: 'data' | 'errors') =>
      fields.every((field) => valuesOf(before, kind)[field] === valuesOf(now, kind)[field]);
    const names = Object.keys(now) as (keyof Props)[];
    return (
      isSame('data') &&
      isSame('errors') &&
      names.every((name) => name === 'form' || before[name] === now[name])
    );
  });

type TextOf<Data> = {
  [Field in keyof Data]-?: Data[Field] extends string | undefined ? Field : never;
}[keyof Data] &
  string;

type Kind = Omit<ComponentProps<typeof TextInput>, 'value' | 'onChangeText'>;

export const capitals: Kind = {
  autoCapitalize: 'characters',
  autoCorrect: false,
  clean: (text) => text.toUpperCase(),
};

export const addressLine: Kind = {
  multiline: true,
  autoCapitalize: 'characters',
  clean: addressText,
};

export const number = (most?: number): Kind => ({
  keyboardType: 'number-pad',
  clean: (text) => digits(text, most),
});

export const money: Kind = { keyboardType: 'decimal-pad', clean: rupees };

export type TextSpec<Data> = Kind & { field: TextOf<Data>; label: string; placeholder: string };

type TextFieldProps<Data> = {
  spec: TextSpec<Data>;
  value: string | undefined;
  onChange: (field: TextOf<Data>, text: string) => void;
  error?: string | null;
  readOnly?: boolean;
};

/** Memoized, so that typing in one field doesn't re-render the others. */
const TextField = memo(function TextField<Data>(props: TextFieldProps<Data>) {
  const { spec, value = '', onChange, error, readOnly } = props;
  const { field, ...input } = spec;
  return (
    <TextInput
      {...input}
      value={value}
      onChangeText={(text) => onChange(field, text)}
      error={error}
      readOnly={readOnly}
    />
  );
}) as <Data>(props: TextFieldProps<Data>) => React.ReactNode;

type Props<Data extends object> = {
  form: FormOf<Data>;
  fields: readonly TextSpec<Data>[];
  readOnly?: boolean;
  /** Messages that show while the user is still typing. */
  hints?: { [Field in keyof Data]?: string | null };
};

export function TextFields<Data extends object>({ form, fields, readOnly, hints }: Props<Data>) {
  const { data, errors } = form.state;
  return fields.map((spec) => (
    <TextField
      key={spec.field}
      spec={spec}
      value={data[spec.field] as string | undefined}
      onChange={form.setField as TextFieldProps<Data>['onChange']}
      error={errors[spec.field] || hints?.[spec.field]}
      readOnly={readOnly}
    />
  ));
}

const nameOf = (who: 'devotee' | 'guardian', part: 'First' | 'Middle' | 'Last') => ({
  ...capitals,
  field: `${who}${part}Name` as const,
  label: `${who === 'devotee' ? 'Devotee' : 'Guardian'}'s ${part} name${part === 'Middle' ? '' : '*'}`,
  placeholder: `Enter ${part.toLowerCase()} name`,
  selectTextOnFocus: part === 'Last',
});

const names: TextSpec<EntryRecord>[] = (['devotee', 'guardian'] as const).flatMap((who) =>
  (['First', 'Middle', 'Last'] as const).map((part) => nameOf(who, part)),
);

export const NameFields = (props: { form: FormOf<EntryRecord>; readOnly?: boolean }) => (
  <TextFields fields={names} {...props} />
);

/** The minimum age, and a debounced message for an age below it. */
export function useAgeHint(age: string | undefined, setting: string) {
  const { refreshDate } = useSession();
  const least = configValue(refreshDate, setting);
  const rested = useDebouncedValue(age, 500);
  const tooYoung = age && rested && parseInt(rested, 10) < Number(least ?? 0);
  return { least, hint: tooYoung ? `Age must be at least ${least}` : null };
}

type DayProps = {
  label: string;
  mode: EntryMode;
  value: string | undefined;
  onChange: (day: string) => void;
  error?: string;
  /** The setting that holds the earliest day allowed for a paper form. */
  earliest: string;
};

/** The day of an entry: today if the initiate is present, else the day on the paper form. */
export function DayField({ label, mode, value, onChange, error, earliest }: DayProps) {
  const { refreshDate } = useSession();
  const { secondaryText } = useThemeColors();
  if (mode === 'online') return <SecondaryInput label={label} value={formatDate(value)} fixed />;
  const first = configValue(refreshDate, earliest);
  return (
    <View style={styles.day}>
      <DateTimePicker
        label={label}
        placeholder="YYYY-MM-DD"
        value={value}
        onChange={(day) => onChange(day ?? '')}
        minimumDate={String(first)}
        maximumDate={formatDateOnly(new Date())}
        error={error}
      />
      {!error && first !== null && (
        <PrimaryText style={{ color: secondaryText }}>
          Minimum allowed date from {first}.
        </PrimaryText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ day: { gap: 6 } });
