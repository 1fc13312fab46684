import { act, renderHook } from '@testing-library/react-native';

import { makeApiError } from './api-error';
import { useSentOnce } from './use-sent-once';

const lost = makeApiError(0, {}, { isNetworkError: true });
const refused = makeApiError(400, {});

test.each([
  ['an answer is lost and the service has it', [lost], ['found'], [1, 1]],
  ['an answer is lost and the service hasn’t it', [lost, 'done'], [null], [2, 1]],
  ['nobody can tell at first', [lost, 'done'], [lost, null], [2, 2]],
  ['a second answer is lost too', [lost, lost], [null, 'found'], [2, 2]],
  ['the service refuses it', [refused, 'done'], [], [2, 0]],
])('a write is pressed until it is done: %s', async (_, sendings, looks, [sent, looked]) => {
  const play = (outcomes: unknown[]) =>
    jest.fn(async () => {
      const outcome = outcomes.shift();
      if (typeof outcome === 'object' && outcome) throw outcome;
      return outcome;
    });
  const send = play([...sendings]);
  const look = play([...looks]);
  const { result } = renderHook(() => useSentOnce(send, look));
  let outcome: unknown;
  while (typeof outcome !== 'string') {
    outcome = await act(() => result.current().catch((error: unknown) => error));
  }
  expect([send.mock.calls.length, look.mock.calls.length]).toEqual([sent, looked]);
});
