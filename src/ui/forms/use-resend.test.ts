import { act, renderHook } from '@testing-library/react-native';

import { useResendCountdown } from './use-resend';

const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));

/** The clock goes on while the app's timers stand still. */
const sleep = (ms: number) => jest.setSystemTime(Date.now() + ms);

test('a code may be sent again after 180 seconds, those in the background included', () => {
  const { result } = renderHook(useResendCountdown);
  expect(result.current.seconds).toBe(180);
  wait(30_000);
  expect(result.current.seconds).toBe(150);
  sleep(100_000);
  wait(1000);
  expect(result.current.seconds).toBe(49);
  sleep(200_000);
  wait(1000);
  expect(result.current.seconds).toBe(0);

  act(() => result.current.start());
  wait(1000);
  expect(result.current.seconds).toBe(179);
  act(() => result.current.stop());
  expect(result.current.seconds).toBe(0);
});
