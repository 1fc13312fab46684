import { pagesBelow } from './permissions';
import type { MenuEntry, PageDescription, PermissionTree, SubMenuEntry } from './records';

/** The side menu: one entry for each top-level page, with the pages below it if it is a group. */
export const restructuredPermissionsV3 = (tree?: PermissionTree): MenuEntry[] =>
  pagesBelow(tree).map(([labelName, page]) => {
    const { appIcon, appRoute, viewType } = page.default;
    const children = viewType === 'C' ? pagesBelow(page).map(([, child]) => child.default) : [];
    const subMenu = children.filter((child) => child.viewType === 'C').map(subMenuEntry);
    const tabs = children.filter((child) => child.viewType === 'T').map(subMenuEntry);
    return {
      labelName,
      appIcon,
      appRoute,
      viewType,
      isColapsible: subMenu.length > 0,
      hasTabs: tabs.length > 0,
      tabs,
      subMenu,
    };
  });

const subMenuEntry = ({ labelName, appIcon, appRoute }: PageDescription): SubMenuEntry => ({
  labelName,
  appIcon,
  appRoute,
});

/** The pages that a menu opens. The header of a group opens none. */
export const pagesOf = (menu: MenuEntry[]) =>
  menu
    .flatMap((entry) => (entry.isColapsible ? entry.subMenu : [entry]))
    .map(({ appRoute }) => appRoute);
