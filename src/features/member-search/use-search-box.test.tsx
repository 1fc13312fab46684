import { fireEvent, render, screen } from '@testing-library/react-native';

import { toastRef } from '@/common/toast';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

import { wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { useSearchBox, type SearchBoxOptions } from './use-search-box';

const show = jest.fn();
beforeEach(() => {
  toastRef.current = { show };
  show.mockClear();
});

function Search(options: SearchBoxOptions) {
  const { box, list } = useSearchBox(options);
  return (
    <>
      {box}
      <Pressable aria-label="End of list" onPress={list.loadMore} />
      <PrimaryText>Found: {list.rows.map(({ mk }) => mk).join(' ')}</PrimaryText>
    </>
  );
}

/** Every page holds two members, whose serial numbers tell the search and the page. */
function open(options: SearchBoxOptions = {}) {
  const requests = playService(({ url }) => {
    const [text, page] = url.split('/').slice(-3);
    const memberList = ['a', 'b'].map((row) => ({ mk: `${text}${page}${row}` }));
    return sealed({ data: { memberList } });
  });
  render(<Search {...options} />, { wrapper: WithQueries });
  return () => requests.map(({ url }) => url.split('/withsearchkey/')[1]);
}

const press = async (name: string) => {
  fireEvent.press(screen.getByLabelText(name));
  await wait(0);
};
const type = (text: string) =>
  fireEvent.changeText(screen.getByPlaceholderText('Search by any name or sl no'), text);

test('a name sent by another feature loads only its first page until the search box is edited', async () => {
  const asked = open({ name: 'Das' });
  await wait(0);
  await press('End of list');
  expect(asked()).toEqual(['Das/1/50']);
  type('Dasgupta');
  await press('End of list');
  expect(asked()).toEqual(['Das/1/50', 'Das/2/50']);
  expect(screen.getByText('Found: Das1a Das1b Das2a Das2b')).toBeTruthy();
});

test('a serial number is found in Bengali digits, and as it is copied in groups', async () => {
  const asked = open();
  for (const typed of ['১২৩৪', '1234 567', 'Asha Das']) {
    type(typed);
    await press('Search');
  }
  expect(asked()).toEqual(['1234/1/50', '1234567/1/50', 'Asha%20Das/1/50']);
});

test('the icon in the search box searches, then clears; an emptied box keeps the found members', async () => {
  const asked = open();
  await press('Search');
  expect(show.mock.lastCall).toEqual([{ type: 'error', text: 'Please enter a search input' }]);
  type('Das');
  await press('Search');
  type('');
  expect(screen.getByText('Found: Das1a Das1b')).toBeTruthy();
  type('Roy');
  await press('Search');
  await press('Clear search');
  expect(screen.getByText('Found:')).toBeTruthy();
  expect(asked()).toEqual(['Das/1/50', 'Roy/1/50']);
});

test('with `whileTyping` each letter from the fourth on searches, and one page is all', async () => {
  const asked = open({ name: 'Das', whileTyping: true });
  const box = screen.getByPlaceholderText('Enter your search');
  for (const typed of ['Dasg', 'Dasgu']) {
    fireEvent.changeText(box, typed);
    await wait(0);
  }
  await press('End of list');
  expect(asked()).toEqual(['Dasg/1/300', 'Dasgu/1/300']);
  expect(screen.getByText('Found: Dasgu1a Dasgu1b')).toBeTruthy();
});
