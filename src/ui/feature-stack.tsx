import { createStackNavigator, TransitionPresets } from '@react-navigation/stack';
import { useEffect, useRef, type ComponentType } from 'react';

import {
  openByName,
  WAY_BACK,
  type RouteName,
  type Routes,
  type ScreenProps,
} from '@/common/navigation';

import { PageBoundary } from './error-boundary';
import { OpenedByOther, useWayBack } from './use-way-back';

/** Every screen draws its own header and fades in over the one before. */
export const screenOptions = {
  headerShown: false,
  ...TransitionPresets.ModalFadeTransition,
  // An iPhone's swipe back. In the transition's own direction, a drag down would close the screen.
  gestureDirection: 'horizontal',
  // In a browser a long screen would otherwise scroll the whole page, layers and all.
  cardStyle: { flex: 1 },
} as const;

type Screens = { [Name in RouteName]?: ComponentType<ScreenProps<Name>> };

/**
 * Tells from a screen's params which record it is about. Another record opens a new screen above
 * the mounted one, whose half-filled form would otherwise be lost or sent for the wrong record.
 * Opened without a record, as by a push message, an inner screen shows the stack's first one.
 */
type Subjects = { [Name in RouteName]?: (params: Partial<Routes[Name] & object>) => unknown };

type Params = Record<string, unknown>;
type Props = { route?: { name: string; params?: Params } };
type Subject = (params: Params) => unknown;

/**
 * The stack navigator of one feature. It starts with the first of `screens`, which gets the params
 * of the feature's own route.
 */
export function featureStack(screens: Screens, subjects: Subjects = {}) {
  const Stack = createStackNavigator();
  const [[first, First], ...inner] = Object.entries(screens) as [string, ComponentType<Props>][];
  const subjectOf = subjects as Record<string, Subject | undefined>;
  const entries = inner.map(([name, Screen]) => {
    const subject = subjectOf[name];
    return [name, subject ? needing(subject, Screen, First) : Screen] as const;
  });
  const idOf = (subject: Subject | undefined) =>
    subject && ((screen: { params?: object }) => String(subject({ ...screen.params })));

  return function FeatureStack({ route }: Props) {
    const params = ownParams(route?.params);
    useLaterParams(route, first);
    return (
      <OpenedByOther value={useWayBack()}>
        <Stack.Navigator
          screenOptions={screenOptions}
          screenLayout={({ children }) => <PageBoundary>{children}</PageBoundary>}
        >
          <Stack.Screen
            name={first}
            component={First}
            getId={idOf(subjectOf[first])}
            initialParams={params}
          />
          {entries.map(([name, Screen]) => (
            <Stack.Screen key={name} name={name} component={Screen} getId={idOf(subjectOf[name])} />
          ))}
        </Stack.Navigator>
      </OpenedByOther>
    );
  };
}

const needing = (subject: Subject, Screen: ComponentType<Props>, First: ComponentType<Props>) =>
  function Needing(props: Props) {
    return subject({ ...props.route?.params }) === undefined ? (
      <First {...props} />
    ) : (
      <Screen {...props} />
    );
  };

/** The params of a feature's route that are meant for its first screen. */
function ownParams(params: Params = {}) {
  if ('screen' in params) return undefined;
  const own = Object.entries(params).filter(([name]) => name !== WAY_BACK);
  return own.length ? Object.fromEntries(own) : undefined;
}

/**
 * `initialParams` only count at mount. Params that the route gets later are passed on to the first
 * screen here, unless they name another one.
 */
function useLaterParams(route: Props['route'], first: string) {
  const seen = useRef(route?.params);
  useEffect(() => {
    if (!route || route.params === seen.current) return;
    seen.current = route.params;
    const params = ownParams(route.params);
    if (params) openByName(route.name, { ...route.params, screen: first, params });
  }, [route, first]);
}
