import { act, renderHook } from '@testing-library/react-native';

import { wait, WithQueries } from '../../../../tests/screen';
import { playService, sealed } from '../../../../tests/service';
import { useWishlistMembers } from './queries';

test.each([
  ['short pages follow', [3, 1, 2, 0], 6],
  ['a first page of two members is all', [2, 1], 2],
])('the members of a PIN code are loaded up to their last page: %s', async (_, pages, shown) => {
  playService(({ url }) => {
    const page = Number(new URL(url).searchParams.get('pageNo'));
    const data = Array.from({ length: pages[page - 1] }, (_row, at) => ({ mNm: `${page} ${at}` }));
    return sealed({ data });
  });
  const applied = { query: { area: { pin: '741101' } }, turn: 0 };
  const { result } = renderHook(() => useWishlistMembers(applied), { wrapper: WithQueries });
  await wait();
  for (let turn = 0; turn < pages.length; turn += 1) {
    act(() => result.current.loadMore());
    await wait();
  }
  expect(result.current.rows).toHaveLength(shown);
});
