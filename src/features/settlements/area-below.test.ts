import { areaBelow } from './area-below';

const inPuri = { state: 'ODISHA', district: 'PURI' };

test.each([
  [{}, { state: 'ODISHA' }, { state: 'ODISHA' }],
  [{ state: 'ODISHA' }, { district: 'PURI' }, inPuri],
  [inPuri, { ...inPuri, pin: '752001' }, { ...inPuri, pin: '752001' }],
  [{ state: 'ODISHA' }, { state: 'ODISHA' }, undefined],
])('in %o a row of %o leads to %o', (at, row, area) => {
  expect(areaBelow(at, row)).toEqual(area);
});
