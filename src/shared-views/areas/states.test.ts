import { getStateCode } from './states';

test('a name without a code stays as it is', () => {
  expect(['WEST BENGAL', 'Assam', 'LADAKH', null].map(getStateCode)).toEqual([
    'WB',
    'Assam',
    'LADAKH',
    null,
  ]);
});
