import { Linking } from 'react-native';

import { dialCall } from './device';

test.each([
  ['+91 98000-00001', ['tel:+919800000001']],
  [9800000001, ['tel:9800000001']],
  [9779851012345, ['tel:+9779851012345']],
  ['977-9851012345', ['tel:+9779851012345']],
  // Toll-free, and as long as a number abroad
  ['180030001234', ['tel:180030001234']],
  ['91234 56789 / 98300 12345', ['tel:9123456789']],
  ['033-24567890 98300 12345', ['tel:03324567890']],
  ['9779851012345, 9841012345', ['tel:+9779851012345']],
  // The dialler would take these for commands.
  ['*21*9800000001#', ['tel:219800000001']],
  ['---', []],
  [null, []],
])('a call to %s passes at most one plain number to the dialler: %s', async (number, opened) => {
  const calls: string[] = [];
  jest.spyOn(Linking, 'openURL').mockImplementation(async (url) => calls.push(url));
  await dialCall(number);
  expect(calls).toEqual(opened);
});
