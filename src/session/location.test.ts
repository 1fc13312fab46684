import { stopTokenRefresh, storeTokens } from '@/api/token';
import { readPosition } from '@/platform/location';

import { playService, sealed, tokenFor } from '../../tests/service';
import { getLocation } from './location';

jest.mock('@/platform/location', () => ({ readPosition: jest.fn() }));

test.each([
  ['goes to the service', async () => {}, 1],
  [
    'is not sent for the next user when it comes after a sign-out',
    async () => {
      await stopTokenRefresh();
      await storeTokens(tokenFor(3600, 'next user'));
    },
    0,
  ],
])('the position %s', async (_, meanwhile, sent) => {
  const requests = playService(() => sealed({}));
  await storeTokens(tokenFor(3600));
  let found = () => {};
  jest.mocked(readPosition).mockReturnValue(
    new Promise((resolve) => {
      found = () => resolve({ latitude: 22.5, longitude: 88 });
    }),
  );
  const told = getLocation().catch(() => {});
  await meanwhile();
  found();
  await told;
  expect(requests).toHaveLength(sent);
});
