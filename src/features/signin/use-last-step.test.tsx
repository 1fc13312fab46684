import { act, renderHook } from '@testing-library/react-native';

import { toastRef } from '@/common/toast';
import { watchNetwork } from '@/platform/network';

import { wait } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import { checkMemberCode } from './queries';
import { useLastStep } from './use-last-step';

jest.mock('@/platform/network', () => ({ watchNetwork: jest.fn() }));

const options = { doneText: 'Verified!', onSuccess: () => {} };
const begin = () => renderHook(() => useLastStep(checkMemberCode, options));
const press = ({ result }: ReturnType<typeof begin>) =>
  act(() => void result.current.run('s', '111111'));

const maybe = 'It may have worked: try to sign in.';
const expired = sealed({ message: 'This session has expired' }, 400);

test.each([
  ['is refused', [expired], ['This session has expired']],
  [
    'got no answer and is tried again',
    ['no connection' as const, expired],
    [maybe, 'This session has expired'],
  ],
])('the user is told what became of a last step that %s', async (_, replies, texts) => {
  playService(() => replies.shift()!);
  const told: unknown[] = [];
  toastRef.current = { show: ({ text }) => told.push(text) };
  const step = begin();
  for (const text of texts) {
    press(step);
    await wait();
    expect(told.at(-1)).toBe(text);
  }
});

test('a last step pressed offline is reported as failed, not as possibly done', async () => {
  jest.mocked(watchNetwork).mockImplementation((report) => {
    report({ connected: false, online: false });
    return () => {};
  });
  playService(() => 'no connection');
  const show = jest.fn();
  toastRef.current = { show };
  press(begin());
  await wait();
  const text = 'Unable to reach the server. Check your connection.';
  expect(show.mock.calls).toEqual([[expect.objectContaining({ text })]]);
});

test('a user who leaves while the last step is being sent is still told that it worked', async () => {
  playService(() => sealed({}));
  const show = jest.fn();
  toastRef.current = { show };
  const step = begin();
  press(step);
  step.unmount();
  await wait();
  expect(show.mock.calls).toEqual([[expect.objectContaining({ text: 'Verified!' })]]);
});
