import * as Location from 'expo-location';

import { lacksPreciseLocation, requestLocationPermissions } from './permissions';

jest.mock('expo-location', () => ({
  requestForegroundPermissionsAsync: jest.fn(),
  getForegroundPermissionsAsync: jest.fn(),
  requestBackgroundPermissionsAsync: jest.fn(),
}));

const first = jest.mocked(Location.requestForegroundPermissionsAsync);
const wider = jest.mocked(Location.requestBackgroundPermissionsAsync);
const answer = (granted: boolean, canAskAgain = true, accuracy = granted ? 'fine' : 'none') =>
  ({ granted, canAskAgain, android: { accuracy } }) as Location.LocationPermissionResponse;

const onIphone = (accuracy: 'full' | 'reduced') =>
  ({ granted: true, canAskAgain: true, ios: { accuracy } }) as Location.LocationPermissionResponse;

test.each([
  ['granted', answer(true), null, true],
  ['refused for good', answer(false, false), null, false],
  ['refused, the second request too', answer(false), answer(false), false],
  ['refused, the second request granted', answer(false), answer(true), true],
  ['granted as an approximate position only', answer(true, true, 'coarse'), answer(false), false],
  ['granted on an iPhone', onIphone('full'), null, true],
  ['granted on an iPhone without "Precise Location"', onIphone('reduced'), null, false],
])('only a precise position counts as granted: %s', async (_, toFirst, toWider, allowed) => {
  first.mockResolvedValueOnce(toFirst);
  if (toWider) wider.mockResolvedValueOnce(toWider);
  wider.mockClear();
  expect(await requestLocationPermissions()).toBe(allowed);
  expect(wider).toHaveBeenCalledTimes(toWider ? 1 : 0);
});

test.each([
  ['refused', answer(false), false],
  ['granted', answer(true), false],
  ['granted as an approximate position only', answer(true, true, 'coarse'), true],
  ['granted on an iPhone', onIphone('full'), false],
  ['granted on an iPhone without "Precise Location"', onIphone('reduced'), true],
])('only a position granted as approximate is reported as imprecise: %s', async (_, now, lacks) => {
  jest.mocked(Location.getForegroundPermissionsAsync).mockResolvedValueOnce(now);
  expect(await lacksPreciseLocation()).toBe(lacks);
});

test('a permission service that fails counts as a refusal', async () => {
  first.mockRejectedValueOnce(new Error('No activity'));
  expect(await requestLocationPermissions()).toBe(false);
});
