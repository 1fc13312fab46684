import Fuse from 'fuse.js';

import { fuseFilter, fuseFilterData } from './search';

const states = [{ stateName: 'ASSAM' }, { stateName: 'WEST BENGAL' }, { stateName: 'GOA' }];
const KEYS = ['stateName' as const];

test('finds a misspelt name wherever it stands in the field', () => {
  expect(fuseFilter(states, ' bengol ', KEYS)).toEqual([states[1]]);
});

test('rows that hold every typed word come first, wherever the words stand', () => {
  const people = [
    { first: 'DILIP', last: 'DEB', place: 'NADIA' },
    { first: 'Dilip Chandra', last: 'Dey', place: 'HOWRAH' },
    { first: 'KAMALA', last: 'DAS', place: 'NADIA' },
    { first: 'DILIP DEY', last: '', place: 'NADIA' },
  ];
  const [deb, chandra, kamala, dilip] = people;
  const find = (query: string) => fuseFilter(people, query, ['first', 'last', 'place']);
  expect(find('Dilip  dey')).toEqual([dilip, chandra]);
  expect(find('nadia dil')).toEqual([deb, dilip]);
  expect(fuseFilterData(people, 'kamala das', ['first', 'last'], 3)).toEqual([kamala]);
  const names = ['Dilip Deb', 'Dey Sarkar, Dilip'].map((name) => ({ name }));
  expect(fuseFilter(names, 'Dilip Dey', ['name'])).toEqual([names[1], names[0]]);
  expect(fuseFilter(names, 'Dilip Dey', ['name'], { limit: 1 })).toEqual([names[1]]);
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

test('a search that leaves out unlikely rows finds the same as one through all rows', () => {
  const people = ['RAMESH DAS', 'SURESH "BABU" DAS', 'MAHESHWARI', 'ANITA', 'GHOSH', '700102'];
  const rows = people.map((name, index) => ({ name, places: [people[5 - index], 'HOWRAH'] }));
  const keys: ('name' | 'places')[] = ['name', 'places'];
  const queries = [
    'ramehs',
    'sur3sh "babu',
    'maheswri',
    'anta',
    'goshh',
    '70012',
    'howra',
    'xyz',
    'h',
  ];
  for (const query of [...queries, 'A query of more than thirty-two letters, Ramesh']) {
    const all = new Fuse(rows, { keys, threshold: 0.3, ignoreLocation: true }).search(query);
    expect([query, fuseFilter(rows, query, keys)]).toEqual([query, all.map(({ item }) => item)]);
  }
});
