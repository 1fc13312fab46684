import { renderHook } from '@testing-library/react-native';

import { wait, WithQueries } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { toggleFavourite, useDefaulters, type DefaulterQuery } from './queries';
import { idOfRow, noFilter, type DefaulterRow } from './records';

test.each<[DefaulterRow, string]>([
  [{ id: 7, mem_key: 110001 }, '7'],
  [{ id: null, mem_key: 110001, memberCode: 'P1' }, '110001'],
  [{ name: 'Asha', district: 'NADIA' }, 'Asha--NADIA'],
])('the id of the row %o is %p', (row, id) => {
  expect(idOfRow(row)).toBe(id);
});

const nadia = { state: 'WEST BENGAL', district: 'NADIA' };
const ritwik = { name: 'Dilip Bhattacharya', code: 'RC1001' };
const query: DefaulterQuery = { ...noFilter, ritwik, tab: 'Defaulters', area: nadia };

const applied = { query, turn: 0 };

const members = (count: number): DefaulterRow[] =>
  Array.from({ length: count }, (_, index) => ({ mem_key: index }));
const twice = [...members(199), { mem_key: 5 }];

test.each<[string, object, Partial<DefaulterQuery>, shown: number, pages: number]>([
  ['a full page, if one member is in it twice', twice, {}, 199, 2],
  ['a page that is not full', { members: members(199) }, {}, 199, 1],
  ['a short page after which more is announced', { members: members(3), hasMore: true }, {}, 3, 2],
  ['a full page that is said to be the last', { members: twice, hasMore: false }, {}, 199, 1],
  ['a whole state', { members: members(3), hasMore: true }, { area: { state: 'GOA' } }, 3, 1],
])('more is requested only if more can follow: after %s', async (_, data, more, shown, pages) => {
  const requests = playService(({ url }) => sealed({ data: url.includes('/1?') ? data : [] }));
  const narrowed = { query: { ...query, ...more }, turn: 0 };
  const { result } = renderHook(() => useDefaulters(narrowed), { wrapper: WithQueries });
  await wait(0);
  result.current.loadMore();
  await wait(0);
  expect(result.current.rows).toHaveLength(shown);
  expect(new Set(requests.map(({ url }) => url)).size).toBe(pages);
  expect(requests.at(-1)!.url).toContain('mrc=RC1001');
});

test('a member keeps the mark of the user’s own wishlist when the list is read again', async () => {
  const rows = members(2);
  playService(() => sealed({ data: rows }));
  const { result } = renderHook(() => useDefaulters(applied), { wrapper: WithQueries });
  await wait(0);
  result.current.markOwnList(rows[1], { id: 7, title: 'By Sunday' });
  result.current.renew();
  await wait(0);
  expect(result.current.rows.map((row) => row.stag_wishlist_name)).toEqual([
    undefined,
    'By Sunday',
  ]);
});

test.each([
  [undefined, 'POST'],
  [0, 'POST'],
  ['1', 'DELETE'],
])('when is_liked is %p, the favourite toggle sends %s', async (is_liked, method) => {
  const requests = playService(() => sealed({}));
  await toggleFavourite({ mem_key: 110001, is_liked });
  expect(requests).toMatchObject([{ method }]);
});
