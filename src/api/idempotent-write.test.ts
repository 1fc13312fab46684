import { closeNotice, useNotice } from '@/common/notice';

import { makeApiError } from './api-error';
import { idempotentWrite } from './idempotent-write';
import { clearAllCache } from './query-client';
import { stopTokenRefresh } from './token';
import { conflict } from './write-checks';

const lost = makeApiError(0, { message: 'No connection' }, { isNetworkError: true });
const refused = makeApiError(400, { message: 'No' });

const play = (outcomes: unknown[]) =>
  jest.fn(async () => {
    const outcome = outcomes.shift();
    if (typeof outcome === 'object' && outcome) throw outcome;
    return outcome as string | null;
  });

/** Presses the button several times, each time on a newly opened screen. */
async function pressAll(sendings: unknown[], looks: unknown[], presses: number) {
  clearAllCache();
  const send = play(sendings) as jest.Mock<Promise<string>>;
  const look = play(looks);
  const told: string[] = [];
  for (let press = 0; press < presses; press += 1) {
    const write = idempotentWrite({ keyOf: (code: number) => `visit to ${code}`, send, look });
    told.push(await write(7).catch(({ message }) => message));
  }
  return { told, sent: send.mock.calls.length, looked: look.mock.calls.length };
}

const UNCLEAR = expect.stringMatching('Not sent again');
/** A dialog has held the write back: nothing tells whether the last try has arrived. */
const HELD_BACK = 'The request was cancelled';

test.each<[string, unknown[], unknown[], told: unknown[], sent: number]>([
  ['an answer is lost, but the service has it', [lost], ['found'], ['found'], 1],
  ['it never arrived', [lost, 'done'], [null, null], ['No connection', 'done'], 2],
  ['it arrives late', [lost], [null, 'found'], ['No connection', 'found'], 1],
  [
    'nobody can tell at first',
    [lost, 'done'],
    [lost, lost, refused, null],
    ['No connection', UNCLEAR, HELD_BACK, 'done'],
    2,
  ],
  ['nobody may ask for it', [lost, 'done'], [refused, refused], [HELD_BACK, 'done'], 2],
  ['the service refuses it', [refused, 'done'], [], ['No', 'done'], 2],
])('a write is resent only if it may be missing: %s', async (_, sendings, looks, told, sent) => {
  const expected = { told, sent, looked: looks.length };
  expect(await pressAll([...sendings], [...looks], told.length)).toEqual(expected);
});

test('a write pressed again on another screen waits for the try in flight, and is not sent twice', async () => {
  clearAllCache();
  const ends: { resolve: (text: string) => void; reject: (failure: unknown) => void }[] = [];
  const send = jest.fn(
    (_: string) => new Promise<string>((resolve, reject) => ends.push({ resolve, reject })),
  );
  const look = jest.fn(async (_: string, sent: readonly string[]) => `found ${sent}`);
  const write = (text: string) => idempotentWrite({ keyOf: () => 'visit', send, look })(text);
  const pause = () => jest.advanceTimersByTimeAsync(0);
  const tries = [write('one'), write('two')];
  await pause();
  ends[0].resolve('done');
  expect(await Promise.all(tries)).toEqual(['done', 'found one']);

  // A refused try lets the next one go. After a sign-out nothing more is sent or looked up.
  const next = [write('three'), write('four'), write('five')];
  await pause();
  ends[1].reject(refused);
  await expect(next[0]).rejects.toBe(refused);
  await pause();
  expect(send).toHaveBeenCalledTimes(3);
  await stopTokenRefresh();
  clearAllCache();
  ends[2].reject(lost);
  await expect(next[1]).rejects.toBe(lost);
  await expect(next[2]).rejects.toMatchObject({ name: 'AbortError' });
  expect([send.mock.calls.length, look.mock.calls.length]).toEqual([3, 1]);
});

test.each([
  ['corrected since', 'two', true],
  ['the same', 'one', false],
])(
  'if an earlier try has arrived, a notice says so only for a changed form: %s',
  async (_, next, isTold) => {
    clearAllCache();
    const look = play([lost, 'found']);
    const send = play([lost]) as jest.Mock<Promise<string>>;
    const write = idempotentWrite({
      keyOf: () => 'visit',
      send,
      look,
      typed: (text: string) => text,
    });
    await expect(write('one')).rejects.toBe(lost);
    const onEnd = jest.fn();
    const end = write(next).then(onEnd);
    await jest.advanceTimersByTimeAsync(0);
    // No success before the user has read which version is stored.
    expect([useNotice.getState().open, onEnd.mock.calls.length]).toEqual([isTold, isTold ? 0 : 1]);
    closeNotice();
    await end;
    expect(onEnd).toHaveBeenCalledWith('found');
    expect(send).toHaveBeenCalledTimes(1);
  },
);

test('a check holds a write back only if it finds a conflict or no connection, and no look-up follows', async () => {
  clearAllCache();
  const [send, look] = [jest.fn(async () => 'done'), jest.fn(async () => 'found')];
  const taken = conflict('A colleague was first');
  const check = play([lost, taken, refused, new TypeError()]) as jest.Mock<Promise<never>>;
  const write = idempotentWrite({ keyOf: String, check, send, look });
  await expect(write(7)).rejects.toBe(lost);
  await expect(write(7)).rejects.toBe(taken);
  expect([await write(7), await write(7)]).toEqual(['done', 'done']);
  expect([send.mock.calls.length, look.mock.calls.length]).toEqual([2, 0]);
});

test('a record that has arrived is not sent a second time when its update is refused', async () => {
  clearAllCache();
  const send = play([lost]) as jest.Mock<Promise<string>>;
  const update = play([lost, refused, 'updated']) as jest.Mock<Promise<string>>;
  const write = idempotentWrite({ keyOf: String, send, look: async () => () => update() });
  await expect(write(7)).rejects.toBe(lost);
  await expect(write(7)).rejects.toBe(refused);
  expect([await write(7), send.mock.calls.length]).toEqual(['updated', 1]);
});

test('a write that may be stored already is looked up before its first try', async () => {
  clearAllCache();
  const send = play(['done', 'done']) as jest.Mock<Promise<string>>;
  const write = (answer: unknown) =>
    idempotentWrite({ keyOf: String, send, looksFirst: true, look: play([answer]) })(7);
  await expect(write(lost)).rejects.toBe(lost);
  expect([await write('found'), send.mock.calls.length]).toEqual(['found', 0]);
  expect([await write(null), await write(refused)]).toEqual(['done', 'done']);
});

test('a write that is still being checked at the sign-out isn’t sent for the next user', async () => {
  clearAllCache();
  const send = jest.fn(async () => 'done');
  const write = idempotentWrite({ keyOf: String, check: stopTokenRefresh, send, look: play([]) });
  await expect(write(7)).rejects.toMatchObject({ message: 'The request was cancelled' });
  expect(send).not.toHaveBeenCalled();
});
