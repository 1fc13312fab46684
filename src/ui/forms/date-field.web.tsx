import { useId, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { formatDate, formatDateOnly, parseYMDToDate } from '@/common/dates';
import { useScheme, useThemeColors } from '@/common/theme';

import { Icon } from '../icons/icon';
import { Pressable } from '../pressable';
import { PrimaryText } from '../text';
import type { DateFieldProps } from './date-field-type';
import { ClearButton, FieldBox } from './field';

const dayText = (value: DateFieldProps['value']) => {
  const date = parseYMDToDate(value);
  return date ? formatDateOnly(date) : '';
};

/** A day, typed or picked in the browser's own calendar. */
export function DateTimePicker(props: DateFieldProps) {
  const { label, value, onChange, placeholder = 'Select', error } = props;
  const { primaryText, titleText } = useThemeColors();
  const scheme = useScheme();
  const input = useRef<HTMLInputElement>(null);
  /** The input's text while it has the focus, complete or not. */
  const [typed, setTyped] = useState<string | null>(null);
  const resting = typed === null;
  const day = dayText(value);
  const errorId = useId();

  return (
    <FieldBox {...{ label, error, errorId }}>
      <style href="date-field" precedence="default">
        {'.date-field::-webkit-calendar-picker-indicator { display: none }'}
      </style>
      <View style={styles.fill}>
        <input
          ref={input}
          type="date"
          className="date-field"
          aria-label={label}
          aria-describedby={error ? errorId : undefined}
          value={typed ?? day}
          // Keeps a year invalid while it is still being typed, such as "0020".
          min={dayText(props.minimumDate) || '1000-01-01'}
          max={dayText(props.maximumDate) || undefined}
          onFocus={() => setTyped(day)}
          onBlur={({ target }) => {
            // Otherwise the form would keep the previous day, as if the user had typed that.
            if (typed !== day && !target.validity.valid) onChange(null);
            setTyped(null);
          }}
          onChange={({ target }) => {
            setTyped(target.value);
            if (target.validity.valid) onChange(target.value || null);
          }}
          style={{ ...native, colorScheme: scheme, color: resting ? 'transparent' : titleText }}
        />
        {resting && (
          <PrimaryText aria-hidden style={[styles.text, { color: day ? titleText : primaryText }]}>
            {formatDate(day) ?? placeholder}
          </PrimaryText>
        )}
      </View>
      {day ? (
        <ClearButton name={label} onPress={() => onChange(null)} />
      ) : (
        <Pressable
          role="button"
          aria-label="Open date picker"
          onPress={() => {
            input.current?.focus();
            input.current?.showPicker();
          }}
          style={styles.calendar}
        >
          <Icon name="calendar-today" type="MaterialIcons" size={24} color={primaryText} />
        </Pressable>
      )}
    </FieldBox>
  );
}

const native = {
  flex: 1,
  width: '100%',
  boxSizing: 'border-box',
  padding: '0 12px',
  border: 0,
  outline: 0,
  background: 'none',
  fontFamily: 'Manrope-Regular',
  fontSize: 16,
} as const;

const styles = StyleSheet.create({
  fill: { flex: 1, justifyContent: 'center' },
  text: {
    position: 'absolute',
    left: 12,
    right: 12,
    fontFamily: 'Manrope-Regular',
    pointerEvents: 'none',
  },
  calendar: { width: 48, alignItems: 'center', justifyContent: 'center' },
});
