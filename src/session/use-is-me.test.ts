import { renderHook } from '@testing-library/react-native';

import { useIsMe } from './use-is-me';

let mockUser: { id?: number } | null;
jest.mock('./context', () => ({ useSession: () => ({ userInfo: mockUser }) }));

test.each([
  [{ id: 7 }, ' 17, 7,,', true],
  [{ id: 7 }, '17,70', false],
  [{}, ',undefined', false],
  [null, '', false],
])('the user %j is among "%s": %s', (user, ids, among) => {
  mockUser = user;
  const isMe = renderHook(useIsMe).result.current;
  expect(ids.split(',').some(isMe)).toBe(among);
});
