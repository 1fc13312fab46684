import type { AreaScope } from '@/session/permissions';

import { startArea, type Home } from './records';

const all: AreaScope = { states: [], districts: [], hasAllStates: true, hasMultipleStates: false };

const granted = (places: Record<string, string[]>): AreaScope => ({
  states: Object.keys(places),
  districts: Object.entries(places).map(([state, districts]) => ({ state, districts })),
  hasAllStates: false,
  hasMultipleStates: Object.keys(places).length > 1,
});

const one = granted({ ASSAM: ['JORHAT'] });
const whole = granted({ ASSAM: [] });
const two = granted({ ODISHA: ['CUTTACK', 'PURI'], ASSAM: ['CACHAR', 'JORHAT'] });
const jorhat: Home = { state_name: 'ASSAM', district_name: 'JORHAT' };
const patna: Home = { state_name: 'BIHAR', district_name: 'PATNA' };

test.each<[string, AreaScope, Home | undefined, (string | undefined)[]]>([
  ['all states', all, undefined, []],
  ['the only place granted', one, undefined, ['ASSAM', 'JORHAT']],
  ['one state, all of it', whole, undefined, ['ASSAM']],
  ['a choice of states', two, undefined, []],
  ['all states, from home', all, patna, ['BIHAR', 'PATNA']],
  ['home among the places granted', two, jorhat, ['ASSAM', 'JORHAT']],
  ['home in a state granted as a whole', whole, jorhat, ['ASSAM', 'JORHAT']],
  ['the first place, home being elsewhere', two, patna, ['ODISHA', 'CUTTACK']],
  ['the first place, home being unknown', two, null, ['ODISHA', 'CUTTACK']],
  ['nothing granted', granted({}), patna, []],
])('a user’s start area follows from rights and home: %s', (_, grant, home, [state, district]) => {
  expect(startArea(grant, home)).toEqual({ state, district });
});
