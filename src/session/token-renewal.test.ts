import { getAccessToken, onTokenDue, stopTokenRefresh, storeTokens } from '@/api/token';
import { URLS } from '@/api/urls';
import { getItem, removeItem } from '@/platform/key-value';

import { playService, sealed, tokenFor } from '../../tests/service';
import { refreshAccessToken } from './token-renewal';

const MINUTE = 60_000;
const after = (ms: number) => jest.advanceTimersByTimeAsync(ms);

beforeAll(() => onTokenDue(refreshAccessToken));
beforeEach(async () => {
  await stopTokenRefresh();
  await removeItem('userInfo');
});

test.each([
  ['an hour', 60],
  ['sixty days, longer than a script timer can wait', 60 * 24 * 60],
])('a token for %s is renewed at half its life, again and again', async (_, minutes) => {
  const life = minutes * 60;
  const requests = playService(() =>
    sealed({ data: { accessToken: tokenFor(life, `${requests.length}`), name: 'Asha' } }),
  );
  const first = tokenFor(life);
  expect(await storeTokens(first)).toBe(true);
  await after((minutes / 2) * MINUTE - 1);
  expect(requests).toEqual([]);
  expect(await getAccessToken()).toBe(first);

  await after(1);
  expect(requests).toMatchObject([
    { url: URLS.refreshTokenURL, headers: { 'x-access-token': first } },
  ]);
  expect(await getAccessToken()).toMatch(/1$/);
  expect(await getItem('userInfo')).toBe('{"name":"Asha"}');
  await after((minutes / 2) * MINUTE);
  expect(await getAccessToken()).toMatch(/2$/);
});

test.each([
  ['90 seconds slow', 90],
  ['two hours fast', -7200],
])('a phone whose clock is %s renews its token in time', async (_, clockAhead) => {
  const requests = playService(() => sealed({ data: {} }));
  await storeTokens(tokenFor(3600, 'user', clockAhead));
  await after(30 * MINUTE - 1);
  expect(requests).toEqual([]);
  await after(1);
  expect(requests).toHaveLength(1);
});

test.each([
  ['expires within the minute', () => tokenFor(30)],
  ['never expires', () => `head.${btoa('{}')}.sign`],
])('a token that %s is kept, without a renewal', async (_, token) => {
  const requests = playService(() => 'no connection');
  expect(await storeTokens(token())).toBe(true);
  expect(await getAccessToken()).toBe(token());
  await after(60 * MINUTE);
  expect(requests).toEqual([]);
});

test.each(['', 'no-token', 'a.b.c'])(
  '"%s" is no token, and the earlier one stays',
  async (text) => {
    const token = tokenFor(30);
    await storeTokens(token);
    expect(await storeTokens(text)).toBe(false);
    expect(await getAccessToken()).toBe(token);
  },
);

test.each([
  ['fails', sealed({ message: 'Broken' }, 500)],
  ['brings no data', sealed({ message: 'Later' })],
])('a renewal that %s leaves the old token, and is not tried again', async (_, reply) => {
  const requests = playService(() => reply);
  const token = tokenFor(120);
  await storeTokens(token);
  await after(60 * MINUTE);
  expect(requests).toHaveLength(1);
  expect(await getAccessToken()).toBe(token);
});

test.each([
  ['no connection', 'no connection' as const],
  ['another server’s page', { status: 200, text: '<html>Pay for this Wi-Fi</html>' }],
  ['a service that is away', { status: 502, text: '<html>Bad gateway</html>' }],
  ['a service that starts again', { status: 503, text: '<html>Unavailable</html>' }],
])('a renewal that finds %s is tried again for as long as the token lasts', async (_, reply) => {
  let connected = false;
  const renewed = tokenFor(3600, 'renewed');
  const requests = playService(() =>
    connected ? sealed({ data: { accessToken: renewed } }) : reply,
  );
  const token = tokenFor(3600);
  await storeTokens(token);
  await after(59 * MINUTE);
  expect(await getAccessToken()).toBe(token);
  connected = true;
  await after(0.6 * MINUTE);
  expect(await getAccessToken()).toBe(renewed);

  connected = false;
  await after(60 * MINUTE);
  const tried = requests.length;
  await after(60 * MINUTE);
  expect(requests).toHaveLength(tried);
});

test('a sign-out during a renewal stands, and the next user keeps his own token', async () => {
  let answer = () => {};
  const late = sealed({ data: { accessToken: tokenFor(3600, 'first user'), name: 'Asha' } });
  const requests = playService(() => new Promise((resolve) => (answer = () => resolve(late))));
  await storeTokens(tokenFor(120));
  await after(MINUTE);
  expect(requests).toHaveLength(1);

  await stopTokenRefresh();
  const token = tokenFor(30, 'next user');
  await storeTokens(token);
  answer();
  await after(60 * MINUTE);
  expect(await getAccessToken()).toBe(token);
  expect(await getItem('userInfo')).toBeNull();
  expect(requests).toHaveLength(1);
});
