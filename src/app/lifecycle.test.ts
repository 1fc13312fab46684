import { act, renderHook } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';

import { getAccessToken, onTokenDue, stopTokenRefresh, storeTokens } from '@/api/token';
import { URLS } from '@/api/urls';
import { toastRef } from '@/common/toast';
import { refreshAccessToken } from '@/session/token-renewal';

import { playService, sealed, tokenFor } from '../../tests/service';
import { useBackgroundRule } from './lifecycle';

const MINUTE = 60_000;

async function goTo(state: AppStateStatus) {
  const [, change] = jest.mocked(AppState.addEventListener).mock.lastCall!;
  await act(async () => change(state));
  await act(() => jest.advanceTimersByTimeAsync(0));
}

/** The phone sleeps: the clock goes on, but timers don't fire. */
const sleep = (minutes: number) => jest.setSystemTime(Date.now() + minutes * MINUTE);

beforeEach(async () => {
  await stopTokenRefresh();
  onTokenDue(refreshAccessToken);
  toastRef.current = { show: jest.fn() };
  renderHook(useBackgroundRule);
});

test('a token is renewed at half its life, which includes the time that the phone slept', async () => {
  const requests = playService(() => sealed({ data: { accessToken: tokenFor(3600, 'new') } }));
  await storeTokens(tokenFor(7200));
  await goTo('background');
  sleep(19);
  await goTo('active');
  await goTo('background');
  sleep(19);
  await goTo('active');
  expect(requests).toEqual([]);

  // The rest of the first hour is spent in the app, whose timer missed the 38 minutes of sleep.
  await act(() => jest.advanceTimersByTimeAsync(22 * MINUTE));
  expect(requests).toMatchObject([{ url: URLS.refreshTokenURL }]);
  expect(await getAccessToken()).toMatch(/new$/);
});

test('a token that would end while the user may be away is renewed before he leaves', async () => {
  const requests = playService(() => sealed({ data: { accessToken: tokenFor(3600, 'new') } }));
  await storeTokens(tokenFor(15 * 60));
  await goTo('inactive');
  await goTo('background');
  expect(requests).toHaveLength(1);
  sleep(20);
  await goTo('active');
  expect(requests).toHaveLength(1);
  expect(await getAccessToken()).toMatch(/new$/);
});

test('a user who was away for too long is told why he has to sign in again', async () => {
  playService(() => 'no connection');
  await storeTokens(tokenFor(86_400));
  await goTo('background');
  sleep(21);
  await goTo('active');
  expect(await getAccessToken()).toBeNull();
  expect(toastRef.current!.show).toHaveBeenCalledWith(
    expect.objectContaining({ text: 'You were signed out after 20 minutes away.' }),
  );
});
