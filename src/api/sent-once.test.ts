import { makeApiError } from './api-error';
import { clearAllCache } from './query-client';
import { sentOnce } from './sent-once';

const lost = makeApiError(0, { message: 'No connection' }, { isNetworkError: true });
const refused = makeApiError(400, { message: 'No' });

const play = (outcomes: unknown[]) =>
  jest.fn(async () => {
    const outcome = outcomes.shift();
    if (typeof outcome === 'object' && outcome) throw outcome;
    return outcome as string | null;
  });

/** One press each on a screen that was opened anew. */
async function pressAll(sendings: unknown[], looks: unknown[], presses: number) {
  clearAllCache();
  const send = play(sendings) as jest.Mock<Promise<string>>;
  const look = play(looks);
  const told: string[] = [];
  for (let press = 0; press < presses; press += 1) {
    const write = sentOnce({ keyOf: (code: number) => `visit to ${code}`, send, look });
    told.push(await write(7).catch(({ message }) => message));
  }
  return { told, sent: send.mock.calls.length, looked: look.mock.calls.length };
}

const UNCLEAR = expect.stringMatching('Not sent again');

test.each<[string, unknown[], unknown[], told: unknown[], sent: number]>([
  ['an answer is lost, but the service has it', [lost], ['found'], ['found'], 1],
  ['it never arrived', [lost, 'done'], [null, null], ['No connection', 'done'], 2],
  ['it arrives late', [lost], [null, 'found'], ['No connection', 'found'], 1],
  [
    'nobody can tell at first',
    [lost, 'done'],
    [lost, lost, refused, null],
    ['No connection', UNCLEAR, 'No', 'done'],
    2,
  ],
  ['the service refuses it', [refused, 'done'], [], ['No', 'done'], 2],
])('a write is pressed until it is done: %s', async (_, sendings, looks, told, sent) => {
  const expected = { told, sent, looked: looks.length };
  expect(await pressAll([...sendings], [...looks], told.length)).toEqual(expected);
});

test('what is on its way can’t be sent from another screen, and nothing is in doubt after a sign-out', async () => {
  clearAllCache();
  let fail = () => {};
  const send = jest.fn(
    (_: number) => new Promise<string>((_resolve, reject) => (fail = () => reject(lost))),
  );
  const look = jest.fn(async () => null);
  const write = () => sentOnce({ keyOf: String, send, look })(7);
  const first = write();
  await expect(write()).rejects.toMatchObject({ message: expect.stringMatching('on its way') });
  fail();
  await expect(first).rejects.toBe(lost);
  expect(look).toHaveBeenCalledTimes(1);

  clearAllCache();
  write().catch(() => {});
  await Promise.resolve();
  expect([send.mock.calls.length, look.mock.calls.length]).toEqual([2, 1]);
});

test('what a check holds back was never sent: it is in no doubt', async () => {
  clearAllCache();
  const [send, look] = [jest.fn(async () => 'done'), jest.fn(async () => 'found')];
  const check = play([lost, undefined]) as jest.Mock<Promise<never>>;
  const write = sentOnce({ keyOf: String, check, send, look });
  await expect(write(7)).rejects.toBe(lost);
  expect(await write(7)).toBe('done');
  expect([send.mock.calls.length, look.mock.calls.length]).toEqual([1, 0]);
});

test('what may stand from another day is looked for before the first try', async () => {
  clearAllCache();
  const send = play(['done']) as jest.Mock<Promise<string>>;
  const write = (answer: unknown) =>
    sentOnce({ keyOf: String, send, looksFirst: true, look: play([answer]) })(7);
  await expect(write(lost)).rejects.toBe(lost);
  expect([await write('found'), send.mock.calls.length]).toEqual(['found', 0]);
  expect(await write(null)).toBe('done');
});
