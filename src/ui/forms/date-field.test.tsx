import PlatformPicker from '@react-native-community/datetimepicker';
import { act, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Platform } from 'react-native';

import { press, wait } from '../../../tests/screen';
import { OverlayHost } from '../layers/overlay';
import { DateTimePicker } from './date-field';

jest.mock('@react-native-community/datetimepicker', () => ({
  __esModule: true,
  default: jest.fn(() => null),
}));

afterEach(() => jest.restoreAllMocks());

const picker = () => jest.mocked(PlatformPicker).mock.lastCall![0];

function Form() {
  const [day, setDay] = useState<string | null>('2025-03-01');
  return <DateTimePicker label="From" value={day} onChange={setDay} maximumDate="2025-03-31" />;
}

test('a day is cleared, then picked, and stays the same day late in the evening', async () => {
  render(<Form />);
  await act(() => jest.advanceTimersByTimeAsync(0));
  expect(screen.getByText('1 Mar 2025')).toBeVisible();
  press('Clear From');
  press('From Select');
  expect(picker().maximumDate).toEqual(new Date(2025, 2, 31));
  const event = { nativeEvent: { timestamp: 0, utcOffset: 0 } };
  act(() => picker().onValueChange?.(event, new Date(2025, 2, 5, 23, 30)));
  expect(screen.getByText('5 Mar 2025')).toBeVisible();
});

test('an iPhone’s wheel that wasn’t turned gives a day inside its limits', async () => {
  jest.replaceProperty(Platform, 'OS', 'ios');
  render(
    <>
      <Form />
      <OverlayHost />
    </>,
  );
  await wait();
  press('Clear From');
  press('From Select');
  await wait();
  press('Confirm');
  expect(screen.getByText('31 Mar 2025')).toBeVisible();
});

test('a form change while Android’s calendar is open is kept, and doesn’t open the calendar again', async () => {
  let form = { day: null as string | null, name: '' };
  const draw = (drawn: typeof form) => (
    <DateTimePicker label="From" value={drawn.day} onChange={(day) => (form = { ...drawn, day })} />
  );
  const { rerender } = render(draw(form));
  press('From Select');
  const opened = { ...picker() };
  await act(() => jest.advanceTimersByTimeAsync(1000));
  form = { ...form, name: 'Asha' };
  rerender(draw(form));
  expect(picker()).toEqual(opened);
  expect(picker().onValueChange).toBe(opened.onValueChange);
  expect(picker().onDismiss).toBe(opened.onDismiss);

  const event = { nativeEvent: { timestamp: 0, utcOffset: 0 } };
  act(() => opened.onValueChange?.(event, new Date(2025, 2, 5)));
  expect(form).toEqual({ day: '2025-03-05', name: 'Asha' });
});
