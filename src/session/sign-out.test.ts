import { showNotice, useNotice } from '@/common/notice';
import { getItem, setItem } from '@/platform/key-value';

import { forceLogout, logout } from './sign-out';

test.each([
  ['the user', logout],
  ['the service', forceLogout],
])('a sign-out by %s leaves no profile and no open notice', async (_, signOut) => {
  await setItem('userInfo', '{"first_name":"Asha"}');
  showNotice('Not sent again', 'Asha has an entry already');
  signOut();
  expect(useNotice.getState().open).toBe(false);
  await jest.advanceTimersByTimeAsync(1000);
  expect(await getItem('userInfo')).toBeNull();
});
