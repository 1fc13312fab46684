import { act, render } from '@testing-library/react-native';

import { watchNetwork } from '@/platform/network';

import { Retry } from './retry';

jest.mock('@/platform/network', () => ({ watchNetwork: jest.fn() }));

test('what did not come is asked for again when the connection returns, and not before', () => {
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
