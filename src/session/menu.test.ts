import { pagesOf, restructuredPermissionsV3 } from './menu';
import type { PermissionNode } from './records';

const page = (viewType: 'C' | 'T', labelName = '', below: Record<string, PermissionNode> = {}) => ({
  default: { labelName, appIcon: `${labelName} icon`, appRoute: `${labelName} route`, viewType },
  ...below,
});

const entry = (labelName: string) => ({
  labelName,
  appIcon: `${labelName} icon`,
  appRoute: `${labelName} route`,
});

test('a page with menu pages below it becomes a group, every other a flat entry', () => {
  const menu = restructuredPermissionsV3({
    Group: page('C', 'Group', {
      key: page('C', 'Page', { Deeper: page('C', 'Deeper') }),
      tab: page('T', 'Tab'),
    }),
    Tabbed: page('C', 'Tabbed', { tab: page('T', 'Tab') }),
    Tab: page('T', 'Tab', { key: page('C', 'Page') }),
    Nameless: {},
  });

  const flat = { isColapsible: false, hasTabs: false, tabs: [], subMenu: [] };
  const tabs = { hasTabs: true, tabs: [entry('Tab')] };
  const group = { isColapsible: true, subMenu: [entry('Page')] };
  expect(menu).toEqual([
    { ...entry('Group'), viewType: 'C', ...group, ...tabs },
    { ...entry('Tabbed'), viewType: 'C', ...flat, ...tabs },
    { ...entry('Tab'), viewType: 'T', ...flat },
  ]);
  expect(pagesOf(menu)).toEqual(['Page route', 'Tabbed route', 'Tab route']);
});

test('the menu is empty without a tree of permissions', () => {
  expect(restructuredPermissionsV3(undefined)).toEqual([]);
});
