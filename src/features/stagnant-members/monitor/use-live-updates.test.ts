import { decryptDistrict } from '../../../../local-service/protocol';
import { wait } from '../../../../tests/screen';
import { tokenFor } from '../../../../tests/service';
import { storeTokens } from '@/api/token';

import { watchDistrict } from './use-live-updates';

/** The connections that were tried, each to be played by the test. */
const sockets: Socket[] = [];

class Socket {
  onopen = () => {};
  onclose = () => {};
  onmessage = (_message: { data: unknown }) => {};
  close = jest.fn();
  readonly protocols: unknown[];
  constructor(
    readonly address: string,
    ...protocols: unknown[]
  ) {
    this.protocols = protocols;
    sockets.push(this);
  }
}

const heard = jest.fn();
let leave = () => {};

beforeEach(async () => {
  sockets.length = 0;
  heard.mockClear();
  globalThis.WebSocket = Socket as never;
  leave = watchDistrict('NADIA', { onLeft: heard, onOpen: () => {} });
  await wait(0);
});
afterEach(() => leave());

test('a district is watched under its encrypted name, with the current token', async () => {
  const token = tokenFor(3600);
  await storeTokens(token);
  sockets[0].onopen();
  await wait(60_000);
  sockets[0].onclose();
  await wait(0);
  expect(sockets.map(({ protocols }) => protocols)).toEqual([[], [token]]);
  const name = new URL(sockets[1].address).searchParams.get('district')!;
  expect(decryptDistrict(name)).toBe('NADIA');
});

test.each([
  ['[1,2]', [1, 2]],
  ['7', [7]],
  ['"7"', ['7']],
  ['no JSON', []],
  [new ArrayBuffer(1), []],
])('the message %j says that the members %j have left', (data, serials) => {
  sockets[0].onmessage({ data });
  expect(heard).toHaveBeenCalledWith(serials);
});

test.each([
  ['never opened', () => {}],
  ['was accepted and closed at once', () => sockets.at(-1)!.onopen()],
])('a connection that %s is retried after longer waits, up to a minute', async (_, accept) => {
  for (const seconds of [1, 2, 4, 8, 16, 32, 60, 60]) {
    const tries = sockets.length;
    accept();
    sockets[tries - 1].onclose();
    await wait(seconds * 1000 - 1);
    expect(sockets).toHaveLength(tries);
    await wait(1);
    expect(sockets).toHaveLength(tries + 1);
  }
  // A connection that lasted resets the backoff.
  const last = sockets.at(-1)!;
  last.onopen();
  await wait(60_000);
  last.onclose();
  await wait(0);
  expect(sockets.at(-1)).not.toBe(last);
});

test('a watch that has ended reports nothing more and opens no new connection', async () => {
  leave();
  expect(sockets[0].close).toHaveBeenCalled();
  sockets[0].onmessage({ data: '1' });
  sockets[0].onclose();
  await wait(60_000);
  expect(heard).not.toHaveBeenCalled();
  expect(sockets).toHaveLength(1);
});
