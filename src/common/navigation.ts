import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationState,
  type PartialState,
  type Route,
} from '@react-navigation/native';

type Params = Record<string, unknown>;
type State = NavigationState | PartialState<NavigationState>;

/** The app's one navigation container, reachable from code that is no screen. */
export const navigationRef = createNavigationContainerRef<Record<string, Params | undefined>>();

/** Opens a route by name; one that already stands below is returned to, not opened twice. */
export function navigate(name: string, params?: Params) {
  if (!navigationRef.isReady()) return;
  navigationRef.dispatch(CommonActions.navigate(name, params, { pop: true }));
}

export function goBack(then?: () => void) {
  if (navigationRef.isReady() && navigationRef.canGoBack()) navigationRef.goBack();
  then?.();
}

/** Replaces the history of the navigator that holds the route by that single route. */
export function resetAndNavigate(name: string, params?: Params) {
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
