import {
  getGlobalPermissionFromPage,
  getPermissions,
  loadGlobalStateAndDistrict,
  loadMenuTabs,
  loadStateAndDistrict,
} from './permissions';
import type { CountryPermissions, PermissionNode, PermissionTree } from './records';

function page(
  viewType: 'C' | 'T',
  INDIA: CountryPermissions = {},
  below: Record<string, PermissionNode> = {},
): PermissionNode {
  return {
    default: { labelName: '', appIcon: '', appRoute: '', viewType, PERMISSION: { INDIA } },
    ...below,
  };
}

const ASSAM = { ALL: ['b', 'c'], KAMRUP: ['b', 'd'] };

const tree: PermissionTree = {
  'KX 3.0': page(
    'C',
    {},
    {
      'Defaulter List': page(
        'C',
        { ALL: ['a'] },
        {
          Reached: page('T', { ALL: ['a', 'b'], ASSAM }),
          Filters: page('C'),
          Defaulters: page('T', { GOA: { 'SOUTH GOA': ['a', 'e'] } }),
          Unnamed: {},
        },
      ),
    },
  ),
};

const REACHED = ['Reached', 2, ['KX 3.0', 'Defaulter List']] as const;

test('the tabs of a page are its tab children, in the order sent', () => {
  expect(loadMenuTabs(tree, 'Defaulter List', 1, 'KX 3.0')).toEqual(['Reached', 'Defaulters']);
  expect(loadMenuTabs(tree, 'KX 3.0', 0)).toEqual([]);
});

test.each([
  ['ASSAM', 'KAMRUP', ['a', 'b', 'c', 'd']],
  ['ASSAM', undefined, ['a', 'b', 'c']],
  [undefined, 'KAMRUP', ['a', 'b']],
  ['GOA', 'SOUTH GOA', ['a', 'b']],
])('the actions in state %s, district %s are %j', (state, district, actions) => {
  expect(getGlobalPermissionFromPage(tree, ...REACHED, state, district)).toEqual(actions);
});

test('a malformed list of actions grants nothing', () => {
  const broken = { Page: page('C', { ALL: ['a'], ASSAM: { ALL: 'every' as never } }) };
  expect(getGlobalPermissionFromPage(broken, 'Page', 0, undefined, 'ASSAM')).toEqual([]);
});

test('the actions of a page include those of the pages below it, its own first', () => {
  expect(getPermissions(tree, 'KX 3.0', 0)).toEqual(['a', 'b', 'c', 'd', 'e']);
});

describe('the area of a page', () => {
  const area = (INDIA: CountryPermissions) =>
    loadGlobalStateAndDistrict({ Page: page('C', INDIA) }, 'Page', 0);

  test.each<[string, CountryPermissions, boolean, boolean, string[]]>([
    ['the nation', { ALL: ['a'] }, true, false, []],
    ['the nation and a state', { ALL: ['a'], ASSAM }, true, true, []],
    ['one state', { ASSAM }, false, false, ['ASSAM']],
    ['two states', { ASSAM, GOA: {} }, false, true, ['ASSAM', 'GOA']],
  ])('follows from rights for %s', (_, INDIA, hasAllStates, hasMultipleStates, states) => {
    expect(area(INDIA)).toMatchObject({ hasAllStates, hasMultipleStates, states });
  });

  test('a state names its districts unless all of them are granted', () => {
    const GOA = { 'NORTH GOA': ['a'], 'SOUTH GOA': ['a'] };
    expect(area({ GOA, ASSAM: { KAMRUP: ['a'], ALL: ['a'] } }).districts).toEqual([
      { state: 'GOA', districts: ['NORTH GOA', 'SOUTH GOA'] },
      { state: 'ASSAM', districts: [] },
    ]);
  });

  test('a state without permissions is listed only by loadGlobalStateAndDistrict', () => {
    const states = { Page: page('C', { GOA: {} }) };
    const none = { state: 'GOA', districts: [] };
    expect(loadGlobalStateAndDistrict(states, 'Page', 0).districts).toEqual([none]);
    expect(loadStateAndDistrict(states, 'Page', 0).districts).toEqual([]);
  });
});

test('before any sign-in nobody may do anything', () => {
  expect(loadMenuTabs({}, 'Reached', 1, 'KX 3.0')).toEqual([]);
  expect(getPermissions({}, 'KX 3.0', 0)).toEqual([]);
  expect(getGlobalPermissionFromPage({}, ...REACHED, 'ASSAM')).toEqual([]);
  expect(loadStateAndDistrict({}, ...REACHED)).toEqual({
    states: [],
    districts: [],
    hasAllStates: false,
    hasMultipleStates: false,
  });
});
