import { renderHook } from '@testing-library/react-native';

import {
  fillEmptyLevels,
  normalizeResponse,
  useCascadeAddress,
  useDebouncedPincode,
  type PincodeLookup,
} from './places';

const KAMRUP = { po: ['DISPUR'] };
const NAGAON = { po: ['HOJAI', 'LANKA'] };
const GOA = { 'NORTH GOA': { po: ['PANAJI'] } };
const lookup: PincodeLookup = { ASSAM: { KAMRUP, NAGAON }, GOA };

test.each<[string, PincodeLookup | undefined, (string | null)[]]>([
  ['one choice at each level', { States: {}, GOA }, ['GOA', 'NORTH GOA', 'PANAJI']],
  ['several post offices', { ASSAM: { NAGAON } }, ['ASSAM', 'NAGAON', null]],
  ['several districts', { ASSAM: { KAMRUP, NAGAON } }, ['ASSAM', null, null]],
  ['several states', lookup, [null, null, null]],
  ['nothing found', undefined, [null, null, null]],
])('a PIN with %s', (_, found, [state, district, po]) => {
  expect(normalizeResponse(found).preselect).toEqual({ state, district, po });
});

test('a message beside the states is no place to choose', () => {
  const found = { message: 'Found', GOA } as unknown as PincodeLookup;
  expect(normalizeResponse(found)).toEqual({
    states: ['message', 'GOA'],
    districtsByState: { message: [], GOA: ['NORTH GOA'] },
    posByStateDistrict: { 'GOA||NORTH GOA': ['PANAJI'] },
    preselect: { state: null, district: null, po: null },
  });
  expect(renderHook(() => useCascadeAddress(found, {})).result.current.states).toEqual(['GOA']);
});

describe('the cascade', () => {
  const cascade = (state: string | null, district?: string) =>
    renderHook(() => useCascadeAddress(lookup, { state, district })).result.current;

  test('lists what lies in the chosen place', () => {
    expect(cascade('ASSAM', 'NAGAON')).toMatchObject({
      states: ['ASSAM', 'GOA'],
      districts: ['KAMRUP', 'NAGAON'],
      pos: ['HOJAI', 'LANKA'],
    });
    expect(cascade(null, 'NAGAON')).toMatchObject({ districts: [], pos: [] });
    expect(cascade('KERALA')).toMatchObject({ districts: [], pos: [] });
  });

  test('a choice fills the levels below it that leave no other', () => {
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

  test('a stored address keeps its names and gets the only ones it lacks', () => {
    const kept = { state: 'ASSAM', district: null, po: null };
    expect(fillEmptyLevels({ GOA }, kept)).toEqual(kept);
    expect(fillEmptyLevels({ GOA }, {})).toMatchObject({ state: 'GOA', po: 'PANAJI' });
  });

  test('the lists stay the same ones until another lookup comes', () => {
    const { result, rerender } = renderHook(
      (found: PincodeLookup) => useCascadeAddress(found, { state: 'ASSAM' }),
      { initialProps: lookup },
    );
    const { states, districts } = result.current;
    rerender(lookup);
    expect(result.current.states).toBe(states);
    expect(result.current.districts).toBe(districts);
    rerender({ GOA });
    expect(result.current.states).toEqual(['GOA']);
  });
});

describe('the PIN watch', () => {
  const INDIA = { country: 'INDIA', pinLength: '6' };
  const NEPAL = { country: 'NEPAL', pinLength: '6' };

  function watchPin(first: { pin?: string; attribute?: typeof INDIA; skipApi?: boolean }) {
    const handlePinChange = jest.fn<void, [string, boolean, AbortSignal]>();
    const clearPinData = jest.fn();
    const { rerender, unmount } = renderHook(
      (field: typeof first) =>
        useDebouncedPincode({ attribute: INDIA, ...field, handlePinChange, clearPinData }),
      { initialProps: first },
    );
    const lookups = () =>
      handlePinChange.mock.calls.map(([pin, isInitial, { aborted }]) => [pin, isInitial, aborted]);
    return { show: rerender, unmount, lookups, clearPinData };
  }

  test('a stored PIN is looked up once, and its names stay', () => {
    const { show, lookups } = watchPin({ pin: undefined });
    show({ pin: '781001' });
    show({ pin: '781001', attribute: { ...INDIA } });
    expect(lookups()).toEqual([['781001', true, false]]);
  });

  test('typing looks up each complete PIN at once and drops the older answer', () => {
    const { show, lookups } = watchPin({ pin: '' });
    ['78100', '781001', '78100', '781002'].forEach((pin) => show({ pin }));
    expect(lookups()).toEqual([
      ['781001', false, true],
      ['781002', false, false],
    ]);
  });

  test.each([
    ['a digit removed', { pin: '78100' }],
    ['the field emptied', { pin: '' }],
    ['the address copied from another', { pin: '781001', skipApi: true }],
  ])('%s drops the running lookup', (_, next) => {
    const { show, lookups } = watchPin({ pin: '781001' });
    show(next);
    expect(lookups()).toEqual([['781001', true, true]]);
  });

  test('another country looks the PIN up again', () => {
    const { show, lookups, unmount } = watchPin({ pin: '781001' });
    show({ pin: '781001', attribute: NEPAL });
    expect(lookups()).toEqual([
      ['781001', true, true],
      ['781001', false, false],
    ]);
    unmount();
    expect(lookups()[1]).toEqual(['781001', false, true]);
  });

  test('only emptying the field clears what hangs on it, not showing an empty one', () => {
    const { show, clearPinData } = watchPin({ pin: '' });
    show({ pin: '7' });
    show({ pin: '', skipApi: true });
    expect(clearPinData).not.toHaveBeenCalled();
    show({ pin: '' });
    expect(clearPinData).toHaveBeenCalledTimes(1);
  });

  test('an empty PIN is never looked up, even where codes have no length', () => {
    const { show, lookups } = watchPin({ pin: '', attribute: { country: 'OMAN', pinLength: '' } });
    show({ pin: '', attribute: { country: 'QATAR', pinLength: '0' } });
    expect(lookups()).toEqual([]);
  });
});
