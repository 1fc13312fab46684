import { act, render } from '@testing-library/react-native';

import { dismissToastRef } from '@/common/toast';
import { watchNetwork } from '@/platform/network';

import { Retry } from './retry';

jest.mock('@/platform/network', () => ({ watchNetwork: jest.fn() }));

test('a failed load is repeated when the connection returns, and not before', () => {
  let report = (_online: boolean) => {};
  jest.mocked(watchNetwork).mockImplementation((tell) => {
    report = (online) => act(() => tell({ connected: online, online }));
    return () => {};
  });
  const tryAgain = jest.fn();
  render(<Retry failure="Unable to reach the server" onPress={tryAgain} />);
  report(true);
  report(false);
  expect(tryAgain).not.toHaveBeenCalled();
  report(true);
  expect(tryAgain).toHaveBeenCalledTimes(1);
});

test('the toast about a failure is dismissed when its retry button leaves the screen, not before', () => {
  const end = jest.fn();
  dismissToastRef.current = end;
  const { unmount } = render(<Retry failure="Unable to reach the server" onPress={jest.fn()} />);
  expect(end).not.toHaveBeenCalled();
  unmount();
  expect(end).toHaveBeenCalledWith('Unable to reach the server');
});
