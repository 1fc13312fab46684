import { renderHook } from '@testing-library/react-native';

import { wait, WithQueries } from '../../../../tests/screen';
import { playService, sealed } from '../../../../tests/service';
import { isReached, useWishlistMembers } from './queries';
import { noFilter } from './records';

const wishlist = { id: 7, title: 'By noon' };
const area = { state: 'WEST BENGAL', district: 'NADIA' };
const isMe = (id: string) => id === '5';

const row = (touchUserId: string | number) => [{ data: [{ SL_NO: 110001, touchUserId }] }] as const;
const gone = [{ data: [] }] as const;
const refused = [{ message: 'This wishlist is gone' }, 404] as const;

test.each<[string, Parameters<typeof sealed>, reached: number[], boolean]>([
  ['his row names the user', [...row('4,5')], [], true],
  ['his row names the user alone', [...row(5)], [], true],
  ['his row names others', [...row('4')], [110001], false],
  ['he was taken out of the wishlist', [...gone], [110001], true],
  ['the wishlist is gone', [...refused], [110001], true],
  ['he is in neither list any more', [...gone], [1110001], false],
])('the app knows if the user reached a member when %s', async (_, items, reached, expected) => {
  const members = reached.map((mem_key) => ({ mem_key }));
  playService(({ url }) =>
    url.includes('/fetchWishlistItems') ? sealed(...items) : sealed({ data: { members } }),
  );
  const { signal } = new AbortController();
  expect(await isReached({ wishlist, area }, { SL_NO: '110001' }, isMe, signal)).toBe(expected);
});

test('the filter "Not Visited" is sent as a 0', async () => {
  const requests = playService(() => sealed({ data: [] }));
  const query = { ...noFilter, kind: 'not_updated', status: 0, name: '' } as const;
  renderHook(() => useWishlistMembers({ wishlist, area }, { query, turn: 0 }), {
    wrapper: WithQueries,
  });
  await wait(0);
  expect(requests).toMatchObject([{ url: expect.stringContaining('isVisited=0') }]);
});
