import { CacheNS, queryClient } from '@/api/query-client';
import { validate } from '@/common/rules';

import { addressRules as countries } from '../../../local-service/places';
import { placeRules } from './rules';

const fields = { country: 'country', pin: 'pin', state: 'state', district: 'district' } as const;
const nowhere = { country: 'INDIA', pin: '', state: '', district: '' };
const howrah = { pin: '711101', state: 'WEST BENGAL', district: 'HOWRAH' };

const demands = {
  'an address that must be known': { isRequired: () => true },
  'one that may be unknown': {},
  'one of which any part will do': { isRequired: () => false },
};

test.each<[keyof typeof demands, Partial<typeof nowhere>, string[]]>([
  ['an address that must be known', {}, ['pin', 'state', 'district']],
  ['an address that must be known', { ...howrah, pin: '7111' }, ['pin']],
  ['an address that must be known', { pin: '711101' }, ['state', 'district']],
  ['an address that must be known', { ...howrah, district: '' }, ['district']],
  ['an address that must be known', howrah, []],
  ['an address that must be known', { country: 'NEPAL' }, ['state', 'district']],
  // Nepal has no PIN field, so nobody could correct a stored code.
  ['an address that must be known', { country: 'NEPAL', pin: '0' }, ['state', 'district']],
  ['an address that must be known', { country: 'BHUTAN', pin: '11001' }, []],
  ['one that may be unknown', {}, []],
  ['one that may be unknown', { ...howrah, pin: '7111' }, ['pin']],
  ['one that may be unknown', { pin: '711101' }, ['state', 'district']],
  ['one of which any part will do', { pin: '711101' }, []],
  ['one of which any part will do', { ...howrah, pin: '7111' }, ['pin']],
])('the address rules for %s, with %j, report errors at %j', (demand, place, refused) => {
  const rules = placeRules(fields, { ...demands[demand], countries });
  expect(Object.keys(validate({ ...nowhere, ...place }, rules))).toEqual(refused);
});

test('a stored PIN of the wrong length can stay as it is, but a changed one is checked', () => {
  const abroad = { ...nowhere, pin: '44600' };
  const rules = placeRules(fields, {});
  expect(validate(abroad, rules, abroad)).toEqual({});
  expect(validate({ ...abroad, pin: '4460' }, rules, abroad)).toHaveProperty('pin');
  expect(validate({ ...abroad, pin: '711101' }, rules, abroad)).toHaveProperty('state');
  const known = { ...howrah, country: 'INDIA', pin: '7111' };
  const strict = placeRules(fields, { isRequired: () => true });
  expect(validate(known, strict, known)).toEqual({});
  expect(validate({ ...known, pin: '711' }, strict, known)).toHaveProperty('pin');
  const lost = { ...nowhere, pin: '7111' };
  expect(Object.keys(validate(lost, strict, lost))).toEqual(['pin', 'state', 'district']);
});

test('state and district are not required in a country for which the service lists no states', () => {
  const emirates = { ...nowhere, country: 'UNITED ARAB EMIRATES' };
  const rules = placeRules(fields, { isRequired: () => true, countries });
  expect(Object.keys(validate(emirates, rules))).toEqual(['state', 'district']);
  queryClient.setQueryData([CacheNS.STATES, { country: emirates.country }], []);
  expect(validate(emirates, rules)).toEqual({});
});
