import { fuseFilter, fuseFilterData } from './search';

const states = [{ stateName: 'ASSAM' }, { stateName: 'WEST BENGAL' }, { stateName: 'GOA' }];
const KEYS = ['stateName' as const];

test('finds a misspelt name wherever it stands in the field', () => {
  expect(fuseFilter(states, ' bengol ', KEYS)).toEqual([states[1]]);
});

test('a blank query finds nothing, a short one everything', () => {
  expect(fuseFilter(states, '  ', KEYS)).toEqual([]);
  expect(fuseFilter(states, 'go', KEYS, { minMatchLength: 3 })).toEqual(states);
  expect(fuseFilterData(states, 'go', KEYS, 3)).toBe(states);
  expect(fuseFilterData(states, 'goa', KEYS, 3)).toEqual([states[2]]);
});

test('a list is read once, however often it is searched', () => {
  const stateName = jest.fn(() => 'ASSAM');
  const list = [Object.defineProperty({}, 'stateName', { get: stateName, enumerable: true })];
  fuseFilter(list, 'a', ['stateName']);
  const reads = stateName.mock.calls.length;
  expect(fuseFilter(list, 'assam', ['stateName'])).toHaveLength(1);
  expect(stateName).toHaveBeenCalledTimes(reads);
  fuseFilter([...list], 'assam', ['stateName']);
  expect(stateName.mock.calls.length).toBeGreaterThan(reads);
});
