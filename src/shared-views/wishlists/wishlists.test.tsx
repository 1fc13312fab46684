import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { clearAllCache } from '@/api/query-client';
import { toastRef } from '@/common/toast';
import { PrimaryButton } from '@/ui/buttons';
import { OverlayHost } from '@/ui/layers/overlay';
import { PrimaryText } from '@/ui/text';

import { press, wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { stagnantWishlists } from './stagnant';
import { useWishlistSheet } from './use-wishlist-sheet';
import type { WishlistSource } from './wishlist';

const told = jest.fn();
beforeEach(() => {
  clearAllCache();
  told.mockClear();
  toastRef.current = { show: ({ text }) => told(text) };
});

type Member = { name: string; pin: string; wishlist?: string };

const members: Member[] = [
  { name: 'Asha', pin: '741101' },
  { name: 'Bimal', pin: '700001' },
];

const sourceOf = ({ pin }: Member): WishlistSource =>
  stagnantWishlists({ state: 'WEST BENGAL', district: 'NADIA', pin }, `${pin}-1`);

type Props = { source?: typeof sourceOf; withPanel?: boolean };

/** A list like those of the features. */
function Members({ source = sourceOf, withPanel }: Props) {
  const [rows, setRows] = useState(members);
  const wishlists = useWishlistSheet<Member>({
    sourceOf: source,
    idOf: ({ name }) => name,
    nameOf: ({ name }) => `${name} Das`,
    onAdded: ({ name }, { title }) =>
      setRows((now) => now.map((row) => (row.name === name ? { ...row, wishlist: title } : row))),
    success: withPanel ? ({ title }) => ({ title: `Is in ${title}`, subtitle: '' }) : undefined,
  });
  return (
    <>
      {rows.map((row) => (
        <PrimaryText key={row.name}>{`${row.name} ${row.wishlist ?? 'in none'}`}</PrimaryText>
      ))}
      {rows.map((row) => (
        <PrimaryButton key={row.name} title={row.name} onPress={() => wishlists.open(row)} />
      ))}
      {wishlists.sheet}
      <OverlayHost />
    </>
  );
}

const show = (props: Props = {}) => render(<Members {...props} />, { wrapper: WithQueries });

/** One wait for the response, one for the sheets that open or close after it. */
async function answered() {
  await wait();
  await wait();
}

const choose = (title: string) => fireEvent.press(screen.getByRole('radio', { name: title }));

const listOf = (url: string) =>
  url.includes('741101') ? [{ id: 7, title: 'Morning round' }] : [{ id: 8, title: 'Station' }];

test('a member goes into one of the wishlists of his own PIN code, once', async () => {
  const requests = playService(({ method, url }) =>
    method === 'GET' ? sealed({ data: listOf(url) }) : sealed({ message: 'Member added' }),
  );
  show();
  press('Asha');
  await answered();
  press('Add to wishlist');
  choose('Morning round');
  press('Add to wishlist');
  press('Add to wishlist');
  await answered();
  expect(
    requests.map(({ url, body }) => [url.split('/').at(-1), body && JSON.parse(`${body}`)]),
  ).toEqual([
    [
      'fetchWishlists?uiState=WEST%20BENGAL&uiDistrict=NADIA&pincode=741101&pageNo=1&pageLimit=5000',
      undefined,
    ],
    [
      'addToWishlist',
      {
        wishlistId: '7',
        memKeys: ['741101-1'],
        uiState: 'WEST BENGAL',
        uiDistrict: 'NADIA',
        pincode: '741101',
        pageNo: 1,
        pageLimit: 5000,
      },
    ],
  ]);
  expect(told.mock.calls).toEqual([['Member added']]);
  screen.getByText('Asha Morning round');
  screen.getByText('Bimal in none');
  expect(screen.queryByPlaceholderText('Search by wishlist name')).toBeNull();
});

test('the wishlists of a PIN code show at once when opened again, and reload in the background', async () => {
  const lists = listOf('741101');
  const answers: (() => void)[] = [];
  playService(
    () => new Promise((resolve) => answers.push(() => resolve(sealed({ data: [...lists] })))),
  );
  show();
  press('Asha');
  await wait();
  // The sheet shows the member's name while the wishlists are still in flight.
  screen.getByText('Asha Das');
  expect(screen.queryByText('No data found')).toBeNull();
  answers[0]();
  await wait();
  press('Close');
  await answered();

  lists.push({ id: 9, title: 'Monday' });
  press('Asha');
  await wait();
  screen.getByRole('radio', { name: 'Morning round' });
  expect(answers).toHaveLength(2);
  answers[1]();
  await wait();
  screen.getByRole('radio', { name: 'Monday' });
});

test('the sheet shows the wishlists of the member pressed last, whichever answer comes last', async () => {
  const answers: Record<string, () => void> = {};
  playService(
    ({ url }) =>
      new Promise((resolve) => {
        answers[url.includes('741101') ? 'Asha' : 'Bimal'] = () =>
          resolve(sealed({ data: listOf(url) }));
      }),
  );
  show();
  press('Asha');
  await wait(0);
  press('Bimal');
  await wait(0);
  answers.Bimal();
  await wait();
  answers.Asha();
  await answered();
  screen.getByText('Station');
  expect(screen.queryByText('Morning round')).toBeNull();
});

test('wishlists that failed to load can be loaded again, and a failed add keeps the chosen one', async () => {
  const replies = [
    sealed({ message: 'Not now' }, 500),
    sealed({ data: [{ id: 7, title: 'Morning round' }] }),
    sealed({ message: 'Already there' }, 400),
    sealed({ data: [...listOf('741101'), ...listOf('')] }),
  ];
  playService(() => replies.shift()!);
  show();
  press('Asha');
  await answered();
  screen.getByText('Not now');
  press('Try again');
  await wait();
  choose('Morning round');
  press('Add to wishlist');
  await wait();
  expect(told).toHaveBeenLastCalledWith('Already there');
  await wait();
  // The list shows what colleagues have changed meanwhile.
  screen.getByRole('radio', { name: 'Station' });
  expect(screen.getByRole('radio', { name: 'Morning round' })).toBeChecked();
  screen.getByText('Asha in none');
});

test.each([
  ['stays', true, [], 'Is in Morning round'],
  ['closes the sheet', true, [['Member added']], undefined],
  ['closes the sheet', false, [['Member added']], undefined],
  ['opens another page', true, [['Member added']], undefined],
])(
  'a user who %s while a member is added to a wishlist is told of it once',
  async (way, withPanel, toasts, panel) => {
    let answer = () => {};
    playService(({ method }) => {
      if (method === 'GET') return sealed({ data: listOf('741101') });
      return new Promise(
        (resolve) => (answer = () => resolve(sealed({ message: 'Member added' }))),
      );
    });
    const { unmount } = show({ withPanel });
    press('Asha');
    await answered();
    choose('Morning round');
    press('Add to wishlist');
    if (way === 'closes the sheet') press('Close');
    if (way === 'opens another page') unmount();
    await answered();
    answer();
    await answered();
    expect(told.mock.calls).toEqual(toasts);
    if (way !== 'opens another page') screen.getByText('Asha Morning round');
    if (panel) screen.getByText(panel);
  },
);

test.each([
  [
    'the search hides',
    async () => {
      const search = screen.getByPlaceholderText('Search by wishlist name');
      fireEvent.changeText(search, 'Station');
      await wait();
      expect(screen.queryByRole('radio', { name: 'Morning round' })).toBeNull();
      fireEvent.changeText(search, '');
    },
  ],
  [
    'was chosen before a new one was made',
    async () => {
      press('Create new');
      await answered();
      fireEvent.changeText(screen.getByPlaceholderText('Enter a wishlist name'), 'Monday');
      press('Create');
    },
  ],
])('a wishlist that %s is no longer chosen, and gets no member', async (_, leave) => {
  const requests = playService(({ method }) =>
    sealed(method === 'GET' ? { data: [...listOf('741101'), ...listOf('')] } : {}),
  );
  show();
  press('Asha');
  await answered();
  choose('Morning round');
  await leave();
  await answered();
  press('Add to wishlist');
  await answered();
  expect(screen.getByRole('radio', { name: 'Morning round' })).not.toBeChecked();
  expect(requests.filter(({ url }) => url.endsWith('/addToWishlist'))).toEqual([]);
});

test('a wishlist whose answer was lost is not made twice', async () => {
  const lists = listOf('741101');
  const requests = playService(({ method }) => {
    if (method === 'GET') return sealed({ data: lists });
    lists.push({ id: 9, title: 'Monday' });
    return 'no connection';
  });
  show();
  press('Asha');
  await answered();
  press('Create new');
  await answered();
  fireEvent.changeText(screen.getByPlaceholderText('Enter a wishlist name'), 'Monday');
  press('Create');
  await answered();
  expect(told.mock.calls).toEqual([['Wishlist created']]);
  expect(requests.filter(({ method }) => method === 'POST')).toHaveLength(1);
  screen.getByRole('radio', { name: 'Monday' });
});

test.each<[string, Parameters<typeof sealed>]>([
  ['made', [{}]],
  ['refused', [{ message: 'Not now' }, 400]],
])('the name typed for a wishlist stays when the one before is %s late', async (_, reply) => {
  let answer = () => {};
  playService(({ method }) => {
    if (method === 'GET') return sealed({ data: listOf('741101') });
    return new Promise((resolve) => (answer = () => resolve(sealed(...reply))));
  });
  const closing = (member: Member) => ({ ...sourceOf(member), closesOnFailure: true });
  show({ source: closing });
  press('Asha');
  await answered();
  press('Create new');
  await answered();
  fireEvent.changeText(screen.getByPlaceholderText('Enter a wishlist name'), 'Monday');
  press('Create');
  await wait();
  press('No, cancel');
  await answered();
  press('Create new');
  await answered();
  fireEvent.changeText(screen.getByPlaceholderText('Enter a wishlist name'), 'Tuesday');
  answer();
  await answered();
  expect(told).toHaveBeenCalledTimes(1);
  expect(screen.getByPlaceholderText('Enter a wishlist name')).toHaveDisplayValue('Tuesday');
});

const ownKind = (member: Member): WishlistSource => ({
  ...sourceOf(member),
  refuse: (typed) => (typed.trim() ? undefined : {}),
});
const smallLetters = ({ pin }: Member) => stagnantWishlists({ pin }, pin, { lowerCase: true });

const REQUIRED = 'Wishlist name is required';
const SIGNS = 'Please use English letters and plain signs';
const TAKEN = 'This name already exists in Wishlist. Please create another.';

test.each<[string, typeof sourceOf, told: string, sent: string | undefined, left: string]>([
  [' ', sourceOf, REQUIRED, undefined, ' '],
  [' ', ownKind, SIGNS, undefined, ' '],
  [' Morning round ', sourceOf, TAKEN, undefined, ''],
  ['MORNING round', smallLetters, TAKEN, undefined, ''],
  ['MORNING round', sourceOf, 'Wishlist created', 'MORNING round', ''],
  [' With Jeep ', smallLetters, 'Wishlist created', 'with jeep', ''],
])('creating the wishlist %p in %p tells the user %p', async (name, source, text, sent, left) => {
  const requests = playService(({ method, url }) =>
    method === 'GET' ? sealed({ data: listOf(url) }) : sealed({}),
  );
  show({ source });
  press('Asha');
  await answered();
  press('Create new');
  await answered();
  const field = screen.getByPlaceholderText('Enter a wishlist name');
  fireEvent.changeText(field, name);
  fireEvent.changeText(field, `${name}#`);
  press('Create');
  if (sent) press('Create');
  await wait();

  const created = requests.filter(({ method }) => method === 'POST');
  expect(created.map(({ body }) => JSON.parse(`${body}`).wishlistName)).toEqual(sent ? [sent] : []);
  // A wishlist that was made is in the list at once.
  expect(requests.filter(({ method }) => method === 'GET')).toHaveLength(sent ? 2 : 1);
  expect(told.mock.lastCall?.[0]).toBe(text);
  if (sent) press('Create new');
  await wait();
  expect(screen.getByPlaceholderText('Enter a wishlist name')).toHaveDisplayValue(left);
});
