import { fireEvent, render, screen } from '@testing-library/react-native';

import { RecordCard } from './record-card';

test.each([
  [0, '0'],
  ['0', '0'],
  ['', '--'],
  [null, '--'],
])('a value of %j shows as "%s"', (value, shown) => {
  render(<RecordCard rows={[{ label: 'Visits', value, empty: '--' }]} />);
  expect(screen.getByText(shown)).toBeTruthy();
});

test('all of an area’s card leads on, but for the buttons on it', () => {
  const open = jest.fn();
  const print = jest.fn();
  render(
    <RecordCard
      onPress={open}
      rows={[{ label: 'State', value: 'ASSAM', onPress: open }]}
      actions={[{ title: 'Print', onPress: print }]}
    />,
  );
  fireEvent.press(screen.getByText('State'));
  expect(open).toHaveBeenCalledTimes(1);
  fireEvent.press(screen.getByRole('button', { name: 'Print' }));
  expect([open, print].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  // Nested buttons would be hidden from screen readers.
  expect(screen.getAllByRole('button')).toHaveLength(2);
});
