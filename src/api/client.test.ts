import { resetAndNavigate } from '@/common/navigation';
import { toastRef } from '@/common/toast';
import { forceLogout } from '@/session/sign-out';

import { playService, sealed, tokenFor } from '../../tests/service';
import { deleteAPI, getAPI, getRows, patchAPI, postAPI } from './client';
import { inBackground } from './request-slots';
import { getAccessToken, onTokenRefused, stopTokenRefresh, storeTokens } from './token';
import { URLS } from './urls';
import { readIfAllowed } from './write-checks';

jest.mock('@/common/navigation', () => ({ resetAndNavigate: jest.fn() }));

const base = 'https://kx.test/api/v1';
const ok = () => sealed({ data: 'done' });
const after = (ms: number) => jest.advanceTimersByTimeAsync(ms);
const outcomeOf = (call: Promise<unknown>) => call.catch((error) => error);

beforeEach(() => {
  jest.mocked(resetAndNavigate).mockClear();
  toastRef.current = { show: jest.fn() };
});
afterEach(() => stopTokenRefresh());

/** No answer may stay on the phone's disk. */
const noStore = { 'Cache-Control': 'no-store' };

describe('what is sent', () => {
  const json = { ...noStore, 'Content-Type': 'application/json' };
  const form = new FormData();

  test.each<[string, () => Promise<unknown>, object]>([
    [
      'a query without the parameters that have no value',
      () =>
        getAPI(URLS.devoteeDetailsURL, {
          path: { memKey: 'A B/C' },
          query: { q: 'a&b', n: 0, e: '', x: null, roleTypes: ['A', 'B C'], none: [] },
        }),
      {
        method: 'GET',
        url: `${base}/globalSearch/A%20B%2FC?q=a%26b&n=0&e=&roleTypes%5B%5D=A&roleTypes%5B%5D=B%20C`,
        headers: noStore,
      },
    ],
    [
      'a list as the body of a removal',
      () => deleteAPI(URLS.acceptWishlistURL, { path: { wishListID: 5 }, body: [7] }),
      { method: 'DELETE', url: `${base}/accept-wishlist/5`, body: '[7]' },
    ],
    [
      'a record as JSON',
      () => patchAPI(URLS.saveChangesProfileURL, { body: { address: null } }),
      { method: 'PATCH', headers: json, body: '{"address":null}' },
    ],
    [
      'a text that is JSON already as it is',
      () => postAPI(URLS.saveFcmToken, { body: ' {"token_id":"t"} ' }),
      { method: 'POST', headers: json, body: '{"token_id":"t"}' },
    ],
    [
      'nothing for no record',
      () => postAPI(URLS.acceptWishlistURL, { path: { wishListID: 3 } }),
      { url: `${base}/accept-wishlist/3`, headers: noStore, body: undefined },
    ],
    [
      'a form whose header the platform writes',
      () => postAPI(URLS.addOblateOnline, { body: form }),
      { method: 'POST', headers: noStore, body: form },
    ],
  ])('%s', async (_, call, wanted) => {
    const requests = playService(ok);
    await expect(call()).resolves.toEqual({ data: 'done' });
    expect(requests).toEqual([expect.objectContaining(wanted)]);
  });

  test('the token in force', async () => {
    const requests = playService(ok);
    const token = tokenFor(3600);
    await storeTokens(token);
    await getAPI(URLS.fetchProfileURL);
    expect(requests[0].headers).toEqual({ ...noStore, 'x-access-token': token });
  });

  test.each(['.', '..'])('no "%s" in a path: it would call another operation', async (typed) => {
    const requests = playService(ok);
    await expect(getAPI(URLS.getRitwickURL, { path: { searchString: typed } })).rejects.toThrow();
    expect(requests).toEqual([]);
  });
});

test.each([undefined, { memberCode: 'M1' }, { id: null, memberCode: 'M1' }])(
  'a request that lacks a path variable fails before it is sent: %j',
  async (path) => {
    const requests = playService(ok);
    await expect(deleteAPI(URLS.deleteWishlistItemURL, { path })).rejects.toThrow(':id');
    expect(requests).toEqual([]);
  },
);

test.each([
  [{ data: [{ id: 1 }, null] }, [{ id: 1 }]],
  [{ data: { id: 1 } }, []],
  [{}, []],
])('the rows of %j are %j', async (answer, rows) => {
  playService(() => sealed(answer));
  expect(await getRows(URLS.getStatesURL)).toEqual(rows);
});

test('four requests are under way at once, the others follow in their order', async () => {
  const finish: (() => void)[] = [];
  const requests = playService(
    () => new Promise((resolve) => finish.push(() => resolve(sealed({ data: null })))),
  );
  const calls = [1, 2, 3, 4, 5, 6].map((id) =>
    getAPI(URLS.fetchUsersDetals, { path: { userId: id } }),
  );
  const sent = () => requests.map(({ url }) => Number(url.split('/').pop()));

  await after(0);
  expect(sent()).toEqual([1, 2, 3, 4]);
  finish[2]();
  await after(0);
  expect(sent()).toEqual([1, 2, 3, 4, 5]);
  finish[0]();
  await after(0);
  expect(sent()).toEqual([1, 2, 3, 4, 5, 6]);
  finish.forEach((end) => end());
  await Promise.all(calls);
});

test('a request from a press is sent before background requests that still wait', async () => {
  const finish: (() => void)[] = [];
  const requests = playService(
    () => new Promise((resolve) => finish.push(() => resolve(sealed({ data: null })))),
  );
  const sent = () => requests.map(({ url }) => Number(url.split('/').pop()));
  const read = (userId: number, signal?: AbortSignal) =>
    getAPI(URLS.fetchUsersDetals, { path: { userId }, signal });
  const signal = inBackground(new AbortController().signal);

  const renewal = [1, 2, 3, 4, 5].map((id) => read(id, signal));
  await after(0);
  expect(sent()).toEqual([1, 2, 3]);
  const pressed = [10, 11].map((id) => read(id));
  await after(0);
  expect(sent()).toEqual([1, 2, 3, 10]);
  finish[0]();
  await after(0);
  expect(sent()).toEqual([1, 2, 3, 10, 11]);
  while (finish.length) {
    finish.shift()!();
    await after(0);
  }
  expect(sent()).toEqual([1, 2, 3, 10, 11, 4, 5]);
  await Promise.all([...renewal, ...pressed]);
});

test.each([
  ['a sealed value', sealed({ data: [1] }), { data: [1] }],
  ['a sealed text', sealed('Saved'), 'Saved'],
  ['plain JSON', { status: 200, text: '{"data":2}' }, { data: 2 }],
  ['an empty text', { status: 204, text: '' }, ''],
  ['a text that does not decrypt', { status: 200, text: '<html>Sign in</html>' }, undefined],
])('a request returns what can be read from an answer with %s', async (_, reply, body) => {
  playService(() => reply);
  await expect(getAPI(URLS.fetchProfileURL)).resolves.toEqual(body);
});

test.each([
  ['the service’s message', sealed({ message: 'No', code: 7 }, 409), { message: 'No', code: 7 }],
  ['an empty message', sealed({ message: '' }, 400), { message: '' }],
  ['an object without a message', sealed({ data: 1 }, 422), { message: 'Request failed', data: 1 }],
  ['a sealed text', sealed('Closed', 400), { message: 'Closed', data: 'Closed' }],
  ['a list', sealed(['x'], 400), { message: 'Request failed', data: ['x'] }],
  ['a page', { status: 500, text: '<html>Oops</html>' }, { message: 'Request failed' }],
  ['fields named like the client’s own', sealed({ httpStatus: 1, isTimeout: true }, 401), {}],
])('the caller gets the message and status of an error with %s', async (_, reply, told) => {
  playService(() => reply);
  const { status } = reply as { status: number };
  await expect(postAPI(URLS.getOblateCount)).rejects.toEqual(
    expect.objectContaining({
      ...told,
      httpStatus: status,
      isNetworkError: false,
      isTimeout: false,
    }),
  );
  expect(resetAndNavigate).not.toHaveBeenCalled();
});

describe('without an answer', () => {
  const unreachable = {
    httpStatus: 0,
    isNetworkError: true,
    isTimeout: false,
    message: 'Unable to reach the server. Check your connection.',
  };
  const timedOut = {
    httpStatus: 0,
    isNetworkError: true,
    isTimeout: true,
    message: 'The request timed out. Please try again.',
  };

  test('a read is tried three times, with the token of the moment', async () => {
    const requests = playService(() => 'no connection');
    const outcome = outcomeOf(getAPI(URLS.fetchProfileURL));
    await after(499);
    expect(requests).toHaveLength(1);
    await after(1);
    expect(requests).toHaveLength(2);
    const token = tokenFor(3600);
    await storeTokens(token);
    await after(999);
    expect(requests).toHaveLength(2);
    await after(1);
    expect(requests[2].headers).toEqual({ ...noStore, 'x-access-token': token });
    expect(await outcome).toEqual(unreachable);
  });

  test('a read that is answered only at its second try ends with that answer', async () => {
    const replies = ['no connection' as const, sealed({ message: 'Broken' }, 500)];
    playService(() => replies.shift()!);
    const outcome = outcomeOf(getAPI(URLS.fetchProfileURL));
    await after(500);
    expect(await outcome).toMatchObject({ httpStatus: 500, message: 'Broken' });
  });

  test('a write is sent once', async () => {
    const requests = playService(() => 'no connection');
    expect(await outcomeOf(postAPI(URLS.addToReach, { body: {} }))).toEqual(unreachable);
    await after(5000);
    expect(requests).toHaveLength(1);
  });

  test('a POST that only reads is tried as often as a GET', async () => {
    const requests = playService(() => 'no connection');
    const body = { memberKey: 7 };
    const outcome = outcomeOf(postAPI(URLS.memSearchURL, { body, onlyReads: true }));
    await after(1500);
    expect(await outcome).toEqual(unreachable);
    expect(requests.map(({ body: sent }) => sent)).toEqual(Array(3).fill('{"memberKey":7}'));
  });

  test.each([
    ['a request', 30_000, {}],
    ['an upload', 120_000, new FormData()],
  ])(
    '%s times out %i ms after its last byte, without a retry, however long it takes in all',
    async (_, ms, body) => {
      const onProgress = jest.fn();
      const requests = playService(async (_asked, line) => {
        const tellers = [
          line.go,
          line.go,
          ...[1, 150, 299].map((loaded) => () => line.come(loaded, 300)),
        ];
        for (const tell of tellers) {
          await new Promise((resolve) => setTimeout(resolve, ms - 1));
          tell();
        }
        return 'no answer' as const;
      });
      const ended = jest.fn();
      const outcome = outcomeOf(postAPI(URLS.uploadIdentity, { body, onProgress })).finally(ended);
      await after(5 * (ms - 1) + ms - 1);
      expect(ended).not.toHaveBeenCalled();
      await after(1);
      expect(await outcome).toEqual(timedOut);
      expect(onProgress.mock.calls).toEqual([[0], [50], [100]]);
      await after(5000);
      expect(requests).toHaveLength(1);
    },
  );
});

describe('an abandoned read', () => {
  const read = (signal: AbortSignal) => getAPI(URLS.fetchProfileURL, { signal });

  test.each(['no answer', 'no connection'] as const)('ends at once (%s)', async (reply) => {
    const requests = playService(() => reply);
    const screen = new AbortController();
    const outcome = outcomeOf(read(screen.signal));
    await after(100);
    screen.abort();
    await after(0);
    expect(await outcome).toMatchObject({ name: 'AbortError' });
    await after(5000);
    expect(requests).toHaveLength(1);
  });

  test('ends while it still waits for its turn, and leaves its place to the next', async () => {
    const requests = playService(({ url }) => (url.includes('users') ? 'no answer' : ok()));
    const busy = new AbortController();
    const { signal } = busy;
    const first = [1, 2, 3, 4].map((userId) =>
      outcomeOf(getAPI(URLS.fetchUsersDetals, { path: { userId }, signal })),
    );
    const left = new AbortController();
    const waiting = outcomeOf(read(left.signal));
    const next = getAPI(URLS.cataLogueURL);
    left.abort();
    expect(await waiting).toMatchObject({ name: 'AbortError' });
    busy.abort();
    await expect(next).resolves.toEqual({ data: 'done' });
    await Promise.all(first);
    expect(requests.map(({ url }) => url)).not.toContain(URLS.fetchProfileURL);
  });
});

describe('a refused token', () => {
  beforeAll(() => onTokenRefused(forceLogout));

  const refused = () => sealed({ message: 'Please sign in again' }, 403);

  test('signs out once, however many requests it hits', async () => {
    playService(refused);
    await storeTokens(tokenFor(3600));
    const calls = Array.from({ length: 4 }, () => outcomeOf(getAPI(URLS.fetchProfileURL)));
    // The sign-out says why; the refused requests say nothing more.
    for (const error of await Promise.all(calls))
      expect(error).toMatchObject({ name: 'AbortError' });
    expect(jest.mocked(resetAndNavigate).mock.calls).toEqual([['Auth']]);
    expect(await getAccessToken()).toBeNull();

    expect(toastRef.current!.show).toHaveBeenCalledTimes(1);

    await after(1000);
    await storeTokens(tokenFor(3600));
    await outcomeOf(getAPI(URLS.fetchProfileURL));
    expect(resetAndNavigate).toHaveBeenCalledTimes(2);
    await after(1000);
  });

  test('does not sign the user out if only a precautionary read was refused', async () => {
    playService(refused);
    await storeTokens(tokenFor(3600));
    expect(
      await readIfAllowed((signal) => getAPI(URLS.fetchProfileURL, { signal })),
    ).toBeUndefined();
    expect([await getAccessToken(), jest.mocked(resetAndNavigate).mock.calls]).toEqual([
      expect.any(String),
      [],
    ]);
  });

  test('does not end the session that has begun since', async () => {
    let refuse = () => {};
    playService(() => new Promise((resolve) => (refuse = () => resolve(refused()))));
    await storeTokens(tokenFor(3600, 'first user'));
    const late = outcomeOf(getAPI(URLS.fetchProfileURL));
    await after(0);
    await stopTokenRefresh();
    const token = tokenFor(3600, 'next user');
    await storeTokens(token);
    refuse();
    expect(await late).toMatchObject({ name: 'AbortError' });
    expect(resetAndNavigate).not.toHaveBeenCalled();
    expect(await getAccessToken()).toBe(token);
  });

  test('cancels requests that still wait for their turn, so none goes out in the next user’s name', async () => {
    const finish: (() => void)[] = [];
    const requests = playService(
      () => new Promise((resolve) => finish.push(() => resolve(refused()))),
    );
    await storeTokens(tokenFor(3600, 'first user'));
    const read = () => outcomeOf(getAPI(URLS.fetchProfileURL));
    const calls = [read(), read(), read(), read()];
    const write = outcomeOf(patchAPI(URLS.submitUpdateData, { path: { memberCode: 1 }, body: {} }));
    const waitingRead = read();
    await after(0);
    await stopTokenRefresh();
    finish.forEach((end) => end());
    await Promise.all(calls);
    expect(await write).toMatchObject({ message: expect.stringContaining('Not sent') });
    expect(await waitingRead).toMatchObject({ name: 'AbortError' });
    expect(requests).toHaveLength(4);
  });
});

test.each([
  ['refused', () => sealed({ message: 'Serial number is locked' }, 400)],
  ['accepted', ok],
])('a write that is %s after the next user signed in is not reported to him', async (_, reply) => {
  let answer = () => {};
  playService(() => new Promise((resolve) => (answer = () => resolve(reply()))));
  await storeTokens(tokenFor(3600, 'first user'));
  const write = outcomeOf(postAPI(URLS.acceptWishlistURL, { path: { wishListID: 3 } }));
  await after(0);
  await stopTokenRefresh();
  await storeTokens(tokenFor(3600, 'next user'));
  answer();
  expect(await write).toMatchObject({ name: 'AbortError' });
});
