import { useQuery } from '@tanstack/react-query';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { press, wait, WithQueries } from '../../../tests/screen';
import { OverlayHost } from '../layers/overlay';
import { ChoiceField, rowsFrom } from './choice';

type FieldProps = Partial<Parameters<typeof ChoiceField<string>>[0]>;

function Field(props: FieldProps) {
  const [value, setValue] = useState('GOA');
  return (
    <>
      <ChoiceField
        label="State"
        title="Select a state"
        prompt="(Select state)"
        rows={['ASSAM', 'GOA']}
        value={value}
        onChoose={setValue}
        onClear={() => setValue('')}
        {...props}
      />
      <OverlayHost />
    </>
  );
}

const isOpen = () => screen.queryByText('Select a state') !== null;

test('a filled field opens again, with the chosen row marked', async () => {
  render(<Field />);
  press('State GOA');
  await wait();
  expect(screen.getByRole('button', { selected: true })).toHaveTextContent(/GOA/);
  press('ASSAM');
  await wait();
  expect(isOpen()).toBe(false);
  expect(screen.getByRole('button', { name: 'State ASSAM' })).toBeVisible();
});

test('where a value must be cleared first, a filled field opens nothing', async () => {
  render(<Field clearedFirst />);
  press('State GOA');
  await wait();
  expect(isOpen()).toBe(false);
  press('Clear State');
  press('State (Select state)');
  await wait();
  expect(isOpen()).toBe(true);
});

test('several rows can be chosen one after the other while the sheet stays open', async () => {
  const choose = jest.fn();
  render(<Field multiple onChoose={choose} />);
  press('State GOA');
  await wait();
  fireEvent.press(screen.getByRole('checkbox', { name: 'GOA', checked: true }));
  await wait();
  fireEvent.press(screen.getByRole('checkbox', { name: 'ASSAM', checked: false }));
  expect(choose.mock.calls).toEqual([['GOA'], ['ASSAM']]);
  press('Done');
  await wait();
  expect(screen.queryByRole('checkbox')).toBeNull();
});

test('rows load when the sheet first opens; after a failure, reopening it or "Try again" retries', async () => {
  const load = jest
    .fn()
    .mockRejectedValueOnce(new Error('No connection'))
    .mockRejectedValueOnce(new Error('No answer'))
    .mockResolvedValue(['KERALA']);
  function Loading() {
    const states = useQuery({ queryKey: ['states'], queryFn: load, enabled: false, retry: false });
    return <Field {...rowsFrom<string>(states)} />;
  }
  render(<Loading />, { wrapper: WithQueries });
  await wait();
  expect(load).not.toHaveBeenCalled();
  press('State GOA');
  await wait();
  expect(screen.getByText('No connection')).toBeVisible();
  press('Close');
  await wait();
  press('State GOA');
  await wait();
  expect(screen.getByText('No answer')).toBeVisible();
  press('Try again');
  await wait();
  expect(screen.getByText('KERALA')).toBeVisible();
  expect(load).toHaveBeenCalledTimes(3);
});

test('a short list can be searched if its field has a search placeholder', async () => {
  render(<Field search={{ placeholder: 'Search state' }} />);
  press('State GOA');
  await wait();
  fireEvent.changeText(screen.getByLabelText('Search state'), 'goa');
  await wait();
  expect(screen.getByRole('button', { selected: true })).toHaveTextContent(/GOA/);
  expect(screen.queryByRole('button', { name: 'ASSAM' })).toBeNull();
});

test('a long list is searched; numbers are found by any of their digits', async () => {
  const pins = Array.from({ length: 30 }, (_, index) => String(700_100 + index));
  render(<Field rows={pins} search={{ placeholder: 'Search pincode', digits: 6 }} />);
  press('State GOA');
  await wait();
  const box = screen.getByLabelText('Search pincode');
  fireEvent.changeText(box, ' 01-29 ');
  await wait();
  expect(box).toHaveProp('value', '0129');
  expect(screen.getAllByRole('button', { name: /^\d+$/ })).toHaveLength(1);
});
