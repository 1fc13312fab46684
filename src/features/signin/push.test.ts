import { routeOf } from './push';

const menu = ['Statistics', 'Update', 'Manage users'];
const signIn = ['Loginscreen', 'Registerscreen'];

const flags = { hasParent: true, hasParams: true };
const update = { type: 'Updates', parent: 'Update', ...flags, params: { upDateKey: '100000' } };
const opened = { name: 'Update', params: { screen: 'Updates', params: { upDateKey: '100000' } } };

test.each<[string, unknown, string[], unknown]>([
  ['a member to update', update, menu, opened],
  ['a member to update, before sign-in', update, signIn, null],
  ['its record as text', { ...update, params: '{"upDateKey":"100000"}' }, menu, opened],
  ['all of it as text', JSON.stringify(update), menu, opened],
  [
    'more than a serial number',
    { ...update, params: { upDateKey: '100000', screen: 'UpdateStepper', memberData: {} } },
    menu,
    opened,
  ],
  ['its flags as texts', { ...update, hasParent: 'true', hasParams: 'true' }, menu, opened],
  ['its record inside', { data: JSON.stringify(update), from: 'KX' }, menu, opened],
  [
    'flags that are not set, as texts',
    { type: 'Update', parent: 'Statistics', hasParent: 'false', hasParams: 'false' },
    menu,
    { name: 'Update' },
  ],
  [
    'an invalid serial number',
    { ...update, params: { upDateKey: { toString: 'x' } } },
    menu,
    { name: 'Update', params: { screen: 'Updates', params: {} } },
  ],
  [
    'no record',
    { ...update, params: undefined },
    menu,
    { name: 'Update', params: { screen: 'Updates', params: { upDateKey: undefined } } },
  ],
  [
    'a parent without parameters',
    { ...update, hasParams: 0 },
    menu,
    { name: 'Update', params: { screen: 'Updates' } },
  ],
  [
    'an empty parent',
    { ...update, type: 'Update', parent: '' },
    menu,
    { name: 'Update', params: { screen: 'Update', params: { upDateKey: '100000' } } },
  ],
  [
    'parameters without a parent',
    { ...update, type: 'Update', hasParent: false },
    menu,
    { name: 'Update' },
  ],
  ['registration', { type: 'Registerscreen' }, signIn, { name: 'Registerscreen' }],
  ['the signed-in area before sign-in', { type: 'App' }, signIn, null],
  ['no route', { hasParent: true, parent: 'Update' }, menu, null],
  ['nothing', undefined, menu, null],
  ['a text that is no record', 'Hello', menu, null],
])('a push message with %s opens the right page, or none', (_, message, routes, route) => {
  expect(routeOf(message, routes)).toEqual(route);
});
