import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationState,
  type PartialState,
  type Route,
} from '@react-navigation/native';

/**
 * Every route that is opened by name, with what its screen is told. Each feature adds its own in
 * its `index.tsx`, by `declare module '@/common/navigation'`.
 */
export interface Routes {
  Splashscreen: undefined;
  /** The stack of sign-in, and the signed-in area. */
  Auth: undefined;
  App: undefined;
}

export type RouteName = keyof Routes;

/** What leads to one of the named screens in a feature's stack, by way of the feature's own route. */
export type Inside<Names extends RouteName> = {
  [Name in Names]: {
    screen: Name;
    params?: Routes[Name];
    /** Where the screen already stands in the stack, those above it go. */
    pop?: boolean;
  };
}[Names];

/** What the navigator gives a screen. */
export type ScreenProps<Name extends RouteName> = {
  route: { key: string; name: string; params: Routes[Name] };
};

/** Left out for a route that can be opened without. */
type Told<Name extends RouteName> = undefined extends Routes[Name]
  ? [params?: Routes[Name]]
  : [params: Routes[Name]];

type State = NavigationState | PartialState<NavigationState>;

/** The app's one navigation container, reachable from code that is no screen. */
export const navigationRef = createNavigationContainerRef<Record<string, object | undefined>>();

/** Opens a route by name; one that already stands below is returned to, not opened twice. */
export function navigate<Name extends RouteName>(name: Name, ...[params]: Told<Name>) {
  openByName(name, isOtherPage(name) ? { ...params, [WAY_BACK]: true } : params);
}

/**
 * For push messages, which name their route in a text. What comes from outside may name any: check
 * first that it is one which the user may open.
 */
export function openByName(name: string, params?: object) {
  if (!navigationRef.isReady()) return;
  navigationRef.dispatch(CommonActions.navigate(name, params, { pop: true }));
}

/** Tells a page of the side menu that another page has opened it, not the menu. */
export const WAY_BACK = 'hasWayBack';

function isOtherPage(name: string) {
  if (!navigationRef.isReady()) return false;
  const root = navigationRef.getRootState();
  const area = root?.routes[root.index].state as NavigationState | undefined;
  if (area?.type !== 'drawer') return false;
  return area.routeNames.includes(name) && area.routes[area.index].name !== name;
}

/** Opens the first page of the area: the statistics, or sign-in. */
export function goHome() {
  const root = navigationRef.getRootState();
  const area = root?.routes[root.index].state as NavigationState | undefined;
  if (area) openByName(area.routeNames[0]);
}

export function goBack(then?: () => void) {
  if (navigationRef.isReady() && navigationRef.canGoBack()) navigationRef.goBack();
  then?.();
}

/** Replaces the history of the navigator that holds the route by that single route. */
export function resetAndNavigate<Name extends RouteName>(name: Name, ...[params]: Told<Name>) {
  if (!navigationRef.isReady()) return;
  navigationRef.dispatch(CommonActions.reset({ index: 0, routes: [{ name, params }] }));
}

/** The name of the deepest route on screen. */
export function getActiveRouteName(route?: Partial<Route<string>> & { state?: State }): string {
  if (!route) return '';
  const { state } = route;
  const active = state?.routes[state.index ?? 0];
  return active ? getActiveRouteName(active) : (route.name ?? '');
}
