import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { wait } from '../../tests/screen';
import { useLocalFilter } from './use-local-filter';

const [east, west, hills] = ['River east', 'River west', 'Hills'].map((title) => ({ title }));

function List({ rows, contains }: { rows: (typeof east)[]; contains?: boolean }) {
  const { box, shown = rows } = useLocalFilter(rows, ['title'], {
    placeholder: 'Search',
    contains,
  });
  return (
    <>
      {box}
      <Text testID="shown">{shown.map(({ title }) => title).join()}</Text>
    </>
  );
}

test('a filter still applies after a row is removed, but all rows show once a new one is added', async () => {
  render(<List rows={[east, west, hills]} />);
  fireEvent.changeText(screen.getByPlaceholderText('Search'), 'river');
  await wait();
  expect(screen.getByTestId('shown')).toHaveTextContent('River east,River west');
  screen.rerender(<List rows={[west, hills]} />);
  expect(screen.getByTestId('shown')).toHaveTextContent('River west');
  screen.rerender(<List rows={[west, hills, { title: 'Lake' }]} />);
  expect(screen.getByTestId('shown')).toHaveTextContent('River west,Hills,Lake');
});

test('with `contains` new rows are narrowed too, to those that hold each word', async () => {
  render(<List contains rows={[east, west, hills]} />);
  fireEvent.changeText(screen.getByPlaceholderText('Search'), ' EAST river');
  await wait();
  expect(screen.getByTestId('shown')).toHaveTextContent('River east');
  screen.rerender(<List contains rows={[west, { title: 'Old river in the east' }]} />);
  expect(screen.getByTestId('shown')).toHaveTextContent('Old river in the east');
});

test('a search for a serial number shows nobody whose number is only similar', async () => {
  render(<List rows={['400168', '400368'].map((title) => ({ title }))} />);
  fireEvent.changeText(screen.getByPlaceholderText('Search'), '400368');
  await wait();
  expect(screen.getByTestId('shown')).toHaveTextContent(/^400368$/);
});
