import { render, screen } from '@testing-library/react-native';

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
