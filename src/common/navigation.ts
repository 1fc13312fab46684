import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationState,
  type PartialState,
  type Route,
} from '@react-navigation/native';

/**
 * Every route that is opened by name, with the params of its screen. Each feature adds its own in
 * its `index.tsx`, by `declare module '@/common/navigation'`.
 */
export interface Routes {
  Splashscreen: undefined;
  /** `Auth` is the stack of sign-in screens, `App` the signed-in area. */
  Auth: undefined;
  App: undefined;
}

export type RouteName = keyof Routes;

/** The params of a feature's own route that open one of the named screens in its nested stack. */
export type Inside<Names extends RouteName> = {
  [Name in Names]: {
    screen: Name;
    params?: Routes[Name];
    /** Pops back to the screen if it is already in the stack, instead of pushing it again. */
    pop?: boolean;
  };
}[Names];

export type ScreenProps<Name extends RouteName> = {
  route: { key: string; name: string; params: Routes[Name] };
};

/** Optional for a route that can be opened without params. */
type Params<Name extends RouteName> = undefined extends Routes[Name]
  ? [params?: Routes[Name]]
  : [params: Routes[Name]];

type State = NavigationState | PartialState<NavigationState>;

/** The app's one navigation container, for code outside of components. */
export const navigationRef = createNavigationContainerRef<Record<string, object | undefined>>();

/** Opens a route by name. One that is already in the stack is popped back to, not pushed again. */
export function navigate<Name extends RouteName>(name: Name, ...[params]: Params<Name>) {
  openByName(name, isOtherPage(name) ? { ...params, [WAY_BACK]: true } : params);
}

/**
 * For push messages, whose route name is untrusted input: check first that the user may open it.
 */
export function openByName(name: string, params?: object) {
  if (!navigationRef.isReady()) return;
  navigationRef.dispatch(CommonActions.navigate(name, params, { pop: true }));
}

/**
 * A route param, set when another page has opened this one, not the side menu: the header then
 * leads back.
 */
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
export function resetAndNavigate<Name extends RouteName>(name: Name, ...[params]: Params<Name>) {
  if (!navigationRef.isReady()) return;
  navigationRef.dispatch(CommonActions.reset({ index: 0, routes: [{ name, params }] }));
}

/** The name of the innermost focused route. */
export function getActiveRouteName(route?: Partial<Route<string>> & { state?: State }): string {
  if (!route) return '';
  const { state } = route;
  const active = state?.routes[state.index ?? 0];
  return active ? getActiveRouteName(active) : (route.name ?? '');
}
