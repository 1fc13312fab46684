import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, renderHook } from '@testing-library/react-native';

import { CacheNS, cachedFetch } from '@/api/query-client';
import { getAccessToken } from '@/api/token';
import { URLS } from '@/api/urls';
import { navigate } from '@/common/navigation';
import { toastRef } from '@/common/toast';
import { getItem } from '@/platform/key-value';

import { playService, sealed, tokenFor } from '../../tests/service';
import { AuthProvider, useSession } from './context';
import type { PermissionTree, UserInfo } from './records';

jest.mock('@/common/navigation', () => ({ navigate: jest.fn() }));

const show = jest.fn();
beforeEach(() => {
  toastRef.current = { show };
  show.mockClear();
  jest.mocked(navigate).mockClear();
});

const startApp = () => renderHook(useSession, { wrapper: AuthProvider }).result;

async function signIn(session: ReturnType<typeof startApp>) {
  const done = session.current.login('asha@kx.example', 'Sample@123');
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  await act(() => done);
}

const page = (body: string) => `\n<!DOCTYPE html><html><body>${body}</body></html>`;
const DOWN = 'We are extremely sorry! Our servers are currently down.';
const AGAIN = 'Something went wrong. Please try again.';

const all = { forcePwdReset: true, requiredFamilyCode: true, requiredVerifiedEmail: true };

test.each([
  ['a message', sealed({ message: 'Wrong password', error: 'x' }, 401), 'Wrong password'],
  ['only a detail', sealed({ message: ' ', error: 5, detail: 'Locked' }, 423), 'Locked'],
  ['a text', sealed('Too many tries', 429), 'Too many tries'],
  ['a text in the clear', { status: 429, text: '"Too many \\"tries\\""' }, 'Too many "tries"'],
  ['nothing', { status: 400, text: '' }, AGAIN],
  ['a page', { status: 404, text: page('<p class="message">Lost</p>') }, AGAIN],
  ['a message from a broken server', sealed({ message: 'Back at noon' }, 500), 'Back at noon'],
  ['no message from a broken server', sealed({ error: 'stack' }, 500), DOWN],
  ['a page without a message', { status: 502, text: page('<p>Bad gateway</p>') }, DOWN],
  [
    'a page with a message',
    { status: 502, text: page(`<P id="m" class='message'><b>Back</b><br />\n soon</P><p>x</p>`) },
    'Back soon',
  ],
  ['an answer without data', sealed({ message: 'Hello' }), 'Invalid login response'],
  [
    'the page of a hotel’s network',
    { status: 200, text: page('Pay here') },
    'Invalid login response',
  ],
  ['a step without a session', sealed({ data: all }), 'Invalid login response'],
  ['a token that can’t be read', sealed({ data: { accessToken: 'x' } }), AGAIN],
  [
    'no connection',
    'no connection' as const,
    'Unable to connect to the server. Please check your internet connection.',
  ],
  ['no answer', 'no answer' as const, 'Request timed out. Please try again.'],
])('a sign-in that meets %s shows one message and opens no screen', async (_, reply, text) => {
  const requests = playService(() => reply);
  await signIn(startApp());
  expect(show.mock.calls).toEqual([[{ type: 'error', text, duration: 3000 }]]);
  expect(navigate).not.toHaveBeenCalled();
  expect(requests).toHaveLength(1);
});

test.each([
  [
    'a new password',
    { ...all, sessionId: 's', attemptsLeft: 2 },
    ['VerifyOTP', { data: { ...all, sessionId: 's', attemptsLeft: 2, email: 'asha@kx.example' } }],
  ],
  [
    'a family code',
    { requiredFamilyCode: true, requiredVerifiedEmail: true, sessionId: 's' },
    ['VerifyFCscreen', { data: { sessionId: 's' } }],
  ],
  [
    'the main account',
    { requiredVerifiedEmail: true, sessionId: 's' },
    ['RoleMergescreen', { data: { requiredVerifiedEmail: true, sessionId: 's' } }],
  ],
])('the service may ask for %s before a session starts', async (_, data, route) => {
  playService(() => sealed({ data }));
  const session = startApp();
  await signIn(session);
  expect(jest.mocked(navigate).mock.calls).toEqual([route]);
  expect(await getAccessToken()).toBeNull();
  expect(session.current.pendingResetPassword).toBe('forcePwdReset' in data ? 'Sample@123' : null);
});

test('a session starts with the user’s own rights, and with nothing of an earlier user', async () => {
  const accessToken = tokenFor(3600);
  const permissionsV3: PermissionTree = {
    Update: {
      default: { labelName: 'Update', appIcon: 'Update', appRoute: 'Update', viewType: 'C' },
    },
  };
  const requests = playService(() => sealed({ data: { accessToken, permissionsV3 } }));
  const session = startApp();
  act(() => session.current.setUserInfo({ id: 1, first_name: 'Earlier' } as UserInfo));
  await cachedFetch(CacheNS.STATES, {}, async () => ['ASSAM']);

  await signIn(session);
  expect(requests).toMatchObject([
    {
      method: 'POST',
      url: URLS.loginURL,
      body: '{"email":"asha@kx.example","password":"Sample@123"}',
      headers: { 'Content-Type': 'application/json' },
    },
  ]);
  expect(jest.mocked(navigate).mock.calls).toEqual([['App']]);
  expect(await getAccessToken()).toBe(accessToken);
  expect(await getItem('userInfo')).toBe(JSON.stringify({ permissionsV3 }));
  expect(session.current.userInfo).toBeNull();
  expect(session.current.renderMenuFromPermissionV3).toMatchObject([{ labelName: 'Update' }]);
  await expect(cachedFetch(CacheNS.STATES, {}, async () => ['BIHAR'])).resolves.toEqual(['BIHAR']);
});

test('a phone whose storage is full can sign in', async () => {
  jest.mocked(AsyncStorage.setItem).mockRejectedValueOnce(new Error('database or disk is full'));
  playService(() => sealed({ data: { accessToken: tokenFor(3600) } }));
  await signIn(startApp());
  expect(jest.mocked(navigate).mock.calls).toEqual([['App']]);
  expect(show).not.toHaveBeenCalled();
});
