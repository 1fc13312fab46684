import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { wait } from '../../tests/screen';
import { useLocalFilter } from './use-local-filter';

const [east, west, hills] = ['River east', 'River west', 'Hills'].map((title) => ({ title }));

function List({ rows }: { rows: (typeof east)[] }) {
  const { box, shown = rows } = useLocalFilter(rows, ['title'], { placeholder: 'Search' });
  return (
    <>
      {box}
      <Text testID="shown">{shown.map(({ title }) => title).join()}</Text>
    </>
  );
}

test('a text goes on narrowing when a row is taken out, and lets new ones through', async () => {
  render(<List rows={[east, west, hills]} />);
  fireEvent.changeText(screen.getByPlaceholderText('Search'), 'river');
  await wait();
  expect(screen.getByTestId('shown')).toHaveTextContent('River east,River west');
  screen.rerender(<List rows={[west, hills]} />);
  expect(screen.getByTestId('shown')).toHaveTextContent('River west');
  screen.rerender(<List rows={[west, hills, { title: 'Lake' }]} />);
  expect(screen.getByTestId('shown')).toHaveTextContent('River west,Hills,Lake');
});
