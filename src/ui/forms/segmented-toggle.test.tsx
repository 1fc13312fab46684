import { fireEvent, render, screen } from '@testing-library/react-native';

import { SegmentedTextToggle } from './segmented-toggle';

test.each([
  ['Add details', 'Add details'],
  ['Visit history', 'Visit history'],
  [undefined, 'Visit history'],
])('with the value %s, "%s" is chosen, and a press on it is still reported', (value, chosen) => {
  const toggled = jest.fn();
  render(
    <SegmentedTextToggle
      labels={['Add details', 'Visit history']}
      value={value}
      onToggle={toggled}
    />,
  );
  const [button, ...others] = screen.getAllByRole('radio', { checked: true });
  expect(others).toEqual([]);
  fireEvent.press(button);
  expect(toggled.mock.calls).toEqual([[chosen]]);
});
