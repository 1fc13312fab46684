import { createStackNavigator, TransitionPresets } from '@react-navigation/stack';
import { useEffect, useRef, type ComponentType } from 'react';

import { navigate } from '@/common/navigation';

/** Every screen draws its own header and fades in over the one before. */
export const screenOptions = {
  headerShown: false,
  ...TransitionPresets.ModalFadeTransition,
  // An iPhone's swipe back. The transition's own direction would close a screen that is dragged down.
  gestureDirection: 'horizontal',
  // In a browser a long screen would otherwise scroll the whole page, layers and all.
  cardStyle: { flex: 1 },
} as const;

type Params = Record<string, unknown>;
type Props = { route?: { name: string; params?: Params } };

type Options = {
  /** Inner screens that don't get what is sent with the feature's own route. */
  withoutParams?: string[];
  /**
   * What a screen is about, by its parameters. For something else it opens anew, above the one that
   * is there, so that a half-filled form is neither lost nor taken for another record's.
   */
  subjects?: Record<string, (params: Params) => unknown>;
};

/**
 * The stack of one feature, its first screen first. What is sent with the feature's own route
 * reaches the inner screens too.
 */
export function featureStack(
  screens: Record<string, ComponentType>,
  { withoutParams = [], subjects = {} }: Options = {},
) {
  const Stack = createStackNavigator();
  const [first] = Object.keys(screens);
  const idOf = (subject: (params: Params) => unknown) => (screen: { params?: object }) =>
    String(subject({ ...screen.params }));

  return function FeatureStack({ route }: Props) {
    useLaterParams(route, first);
    return (
      <Stack.Navigator screenOptions={screenOptions}>
        {Object.entries(screens).map(([name, component]) => (
          <Stack.Screen
            key={name}
            name={name}
            component={component}
            getId={subjects[name] && idOf(subjects[name])}
            initialParams={withoutParams.includes(name) ? undefined : route?.params}
          />
        ))}
      </Stack.Navigator>
    );
  };
}

/** What is sent to a stack that is still there is meant for its first screen, unless it says more. */
function useLaterParams(route: Props['route'], first: string) {
  const seen = useRef(route?.params);
  useEffect(() => {
    if (!route || route.params === seen.current) return;
    seen.current = route.params;
    if (route.params && !('screen' in route.params)) {
      navigate(route.name, { screen: first, params: route.params });
    }
  }, [route, first]);
}
