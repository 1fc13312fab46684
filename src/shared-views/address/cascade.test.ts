import { renderHook } from '@testing-library/react-native';

import { fillEmptyLevels, useCascadeAddress, type PincodeLookup } from './cascade';

const KAMRUP = { po: ['DISPUR'] };
const NAGAON = { po: ['HOJAI', 'LANKA'] };
const GOA = { 'NORTH GOA': { po: ['PANAJI'] } };
const lookup: PincodeLookup = { ASSAM: { KAMRUP, NAGAON }, GOA };

const cascade = (state: string | null, district?: string) =>
  renderHook(() => useCascadeAddress(lookup, { state, district })).result.current;

test.each<[string, PincodeLookup | undefined, (string | null)[]]>([
  ['one choice at each level', { GOA }, ['GOA', 'NORTH GOA', 'PANAJI']],
  ['several post offices', { ASSAM: { NAGAON } }, ['ASSAM', 'NAGAON', null]],
  ['several districts', { ASSAM: { KAMRUP, NAGAON } }, ['ASSAM', null, null]],
  ['several states', lookup, [null, null, null]],
  ['nothing found', undefined, [null, null, null]],
  [
    'texts beside a state',
    { States: {}, message: 'Found', GOA } as never,
    ['GOA', 'NORTH GOA', 'PANAJI'],
  ],
])('a PIN with %s fills in only levels with one option', (_, found, [state, district, po]) => {
  expect(fillEmptyLevels(found, {})).toEqual({ state, district, po });
});

test('a stored state stays, even if a PIN look-up names another one', () => {
  const kept = { state: 'ASSAM', district: null, po: null };
  expect(fillEmptyLevels({ GOA }, kept)).toEqual(kept);
});

test('the districts and post offices listed are those of the chosen place', () => {
  expect(cascade('ASSAM', 'NAGAON')).toMatchObject({
    states: ['ASSAM', 'GOA'],
    districts: ['KAMRUP', 'NAGAON'],
    pos: ['HOJAI', 'LANKA'],
  });
  expect(cascade(null, 'NAGAON')).toMatchObject({ districts: [], pos: [] });
  expect(cascade('KERALA')).toMatchObject({ districts: [], pos: [] });
});

test('a chosen state or district fills in each level below it that has only one option', () => {
  const { selectState, selectDistrict } = cascade(null);
  expect(selectState('GOA')).toEqual({ state: 'GOA', district: 'NORTH GOA', po: 'PANAJI' });
  expect(selectState('ASSAM')).toEqual({ state: 'ASSAM', district: null, po: null });
  expect(selectDistrict('ASSAM', 'KAMRUP')).toEqual({ po: 'DISPUR' });
  expect(selectDistrict('ASSAM', 'NAGAON')).toEqual({ po: null });
});

test('a choice prefers the names of another address where the lookup offers them', () => {
  const { selectState, selectDistrict } = cascade(null);
  const like = { state: 'ASSAM', district: 'NAGAON', po: 'LANKA' };
  expect(selectState('ASSAM', like)).toEqual(like);
  expect(selectState('ASSAM', { ...like, district: 'CACHAR' }).district).toBeNull();
  expect(selectState('GOA', like).district).toBe('NORTH GOA');
  expect(selectDistrict('ASSAM', 'NAGAON', { ...like, po: 'SILCHAR' })).toEqual({ po: null });
});
