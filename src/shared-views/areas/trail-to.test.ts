import { trailTo, type Scope } from './trail-to';

const all = { hasAllStates: true, hasMultipleStates: false };
const one = { hasAllStates: false, hasMultipleStates: false };
const two = { hasAllStates: false, hasMultipleStates: true };
const puri: Scope = { state: 'ODISHA', district: 'PURI' };

test.each<[string, typeof all, Scope, Parameters<typeof trailTo>[2], object[]]>([
  [
    'back to each place above',
    two,
    puri,
    'name',
    [
      { label: 'All countries' },
      { label: 'INDIA', to: {} },
      { label: 'ODISHA', to: { state: 'ODISHA' } },
      { label: 'PURI' },
    ],
  ],
  [
    'not out of an only state',
    one,
    { state: 'ASSAM', pin: '785001' },
    'nothing',
    [{ label: 'INDIA' }, { label: 'ASSAM', to: { state: 'ASSAM' } }, { label: '785001' }],
  ],
  [
    'up to all countries',
    all,
    {},
    'place',
    [{ label: 'All countries', to: { allCountries: true } }, { label: 'INDIA' }],
  ],
  ['nowhere from the top', all, { allCountries: true }, 'place', [{ label: 'All countries' }]],
])('a trail leads %s', (_, grant, at, above, steps) => {
  expect(trailTo(at, grant, above)).toEqual(steps);
});

test.each<[string, typeof all, Scope, object | undefined]>([
  ['the country', two, {}, {}],
  ['a state', one, { state: 'ASSAM' }, { state: 'ASSAM' }],
  ['no district', two, puri, undefined],
  ['no country to a user of one state', one, {}, undefined],
])('with renews, the last step of a trail offers a reload of %s', (_, grant, at, to) => {
  expect(trailTo(at, grant, 'name', true).at(-1)!.to).toEqual(to);
});
