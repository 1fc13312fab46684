import { getCurrentPositionAsync, getLastKnownPositionAsync } from 'expo-location';

import { readPosition } from './location';

jest.mock('expo-location', () => ({
  Accuracy: { High: 4 },
  getLastKnownPositionAsync: jest.fn(),
  // Unless told not to, Android first asks about its location setting, and may find no position.
  getCurrentPositionAsync: jest.fn(async ({ mayShowUserSettingsDialog: asks = true }) =>
    asks ? null : { coords: { accuracy: 8 } },
  ),
}));

test.each([
  ['off by 1800 metres, from a phone mast', 1800, 8],
  ['off by 12 metres', 12, 12],
])('a recent position is taken only if it is precise: %s', async (_, accuracy, taken) => {
  jest
    .mocked(getLastKnownPositionAsync)
    .mockImplementation(async ({ requiredAccuracy = Infinity } = {}) =>
      accuracy <= requiredAccuracy ? ({ coords: { accuracy } } as never) : null,
    );
  await expect(readPosition()).resolves.toEqual({ accuracy: taken });
  expect(getCurrentPositionAsync).toHaveBeenCalledTimes(taken === accuracy ? 0 : 1);
  jest.mocked(getCurrentPositionAsync).mockClear();
});
