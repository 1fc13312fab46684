import { getItem, setItem } from '@/platform/key-value';

import { forceLogout, logout } from './sign-out';

test.each([
  ['the user', logout],
  ['the service', forceLogout],
])('a sign-out by %s leaves no profile on the phone', async (_, signOut) => {
  await setItem('userInfo', '{"first_name":"Asha"}');
  signOut();
  await jest.advanceTimersByTimeAsync(1000);
  expect(await getItem('userInfo')).toBeNull();
});
