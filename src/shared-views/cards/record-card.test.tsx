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

test('a tap on a card opens it, except on its buttons and figures, which have actions of their own', () => {
  const [open, list, print] = [jest.fn(), jest.fn(), jest.fn()];
  render(
    <RecordCard
      onPress={open}
      rows={[
        { label: 'State', value: 'ASSAM' },
        { label: 'Inactive', value: 7, figure: true, onPress: list },
      ]}
      actions={[{ title: 'Print', onPress: print }]}
    />,
  );
  fireEvent.press(screen.getByText('State'));
  fireEvent.press(screen.getByText('Inactive'));
  fireEvent.press(screen.getByRole('button', { name: 'Print' }));
  expect([open, list, print].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1]);
  // Nested buttons would be hidden from screen readers.
  expect(screen.getAllByRole('button')).toHaveLength(2);
});
