import type {
  CountryPermissions,
  PageDescription,
  PermissionNode,
  PermissionTree,
  StatePermissions,
} from './records';

/** Where a page stands in the tree: at the top, below one page, or below two. */
export type PageAddress =
  | [label: string, level: 0, parents?: undefined]
  | [label: string, level: 1, parents: string]
  | [label: string, level: 2, parents: readonly [string, string]];

/** A page as seen in one state, or in one district of it. */
export type PageInPlace = [...PageAddress, state?: string | null, district?: string | null];

/** The area in which the user may use a page. */
export type AreaScope = {
  /** Empty when the user works nation-wide. */
  states: string[];
  districts: DistrictsOfState[];
  hasAllStates: boolean;
  /** The user can choose a state. If neither flag is set, the state is the first of `states`. */
  hasMultipleStates: boolean;
};

type DistrictsOfState = {
  state: string;
  /** Empty: every district of the state. */
  districts: string[];
};

type Page = PermissionNode & { default: PageDescription };

const isPage = (entry: [string, unknown]): entry is [string, Page] =>
  Boolean((entry[1] as PermissionNode | null)?.default);

/** The pages right below a node with their labels, in the order in which the service sent them. */
export const pagesBelow = (node: PermissionNode | PermissionTree = {}) =>
  Object.entries(node).filter(isPage);

const childOf = (node: PermissionNode | undefined, label: string) =>
  node?.[label] as PermissionNode | undefined;

function findPage(tree: PermissionTree, [label, level, parents]: PageInPlace) {
  switch (level) {
    case 0:
      return childOf(tree, label);
    case 1:
      return childOf(childOf(tree, parents), label);
    case 2:
      return childOf(childOf(childOf(tree, parents[0]), parents[1]), label);
  }
}

const areaOf = (page?: PermissionNode): CountryPermissions =>
  page?.default?.PERMISSION?.INDIA ?? {};

export const loadMenuTabs = (tree: PermissionTree, ...address: PageAddress): string[] =>
  pagesBelow(findPage(tree, address))
    .filter(([, tab]) => tab.default.viewType === 'T')
    .map(([label]) => label);

const unique = (actions: string[]) => [...new Set(actions)];

/** The actions the user may take on a page in the given state and district. */
export function getGlobalPermissionFromPage(tree: PermissionTree, ...page: PageInPlace): string[] {
  const [, , , state, district] = page;
  const country = areaOf(findPage(tree, page));
  const inState = state ? (country[state] as StatePermissions | undefined) : undefined;
  const granted = [country.ALL, inState?.ALL, district ? inState?.[district] : undefined];
  const lists = granted.filter((actions) => actions != null);
  return lists.every(Array.isArray) ? unique(lists.flat()) : [];
}

/** Every action the user may take anywhere on a page or the pages below it. */
export const getPermissions = (tree: PermissionTree, ...address: PageAddress): string[] =>
  unique(actionsBelow(findPage(tree, address)));

const actionsBelow = (page?: PermissionNode): string[] => [
  ...actionsIn(areaOf(page)),
  ...pagesBelow(page).flatMap(([, child]) => actionsBelow(child)),
];

function actionsIn(area: unknown): string[] {
  if (Array.isArray(area)) return area;
  return area && typeof area === 'object' ? Object.values(area).flatMap(actionsIn) : [];
}

/** The area in which the user may use a page. */
export const loadGlobalStateAndDistrict = (tree: PermissionTree, ...address: PageAddress) =>
  areaScope(tree, address, true);

/** The same, but a state without any permission has no entry in `districts`. */
export const loadStateAndDistrict = (tree: PermissionTree, ...address: PageAddress) =>
  areaScope(tree, address, false);

function areaScope(
  tree: PermissionTree,
  address: PageAddress,
  withEmptyStates: boolean,
): AreaScope {
  const country = areaOf(findPage(tree, address));
  const states = placesIn(country);
  const listed = withEmptyStates
    ? states
    : states.filter((state) => Object.keys(country[state] ?? {}).length > 0);
  return {
    states,
    districts: listed.map((state) => ({ state, districts: placesIn(country[state] ?? {}) })),
    hasAllStates: 'ALL' in country,
    hasMultipleStates: Object.keys(country).length > 1,
  };
}

/** "ALL" stands for every place, so the places beside it add nothing. */
const placesIn = (area: object) => ('ALL' in area ? [] : Object.keys(area));
