import { createStackNavigator, TransitionPresets } from '@react-navigation/stack';
import type { ComponentType } from 'react';

/** Every screen draws its own header and fades in over the one before. */
export const screenOptions = {
  headerShown: false,
  ...TransitionPresets.ModalFadeTransition,
  // In a browser a long screen would otherwise scroll the whole page, layers and all.
  cardStyle: { flex: 1 },
};

type Props = { route?: { params?: object } };

/**
 * The stack of one feature, its first screen first. What is sent with the feature's own route
 * reaches the inner screens too, except those named in `withoutParams`.
 */
export function featureStack(
  screens: Record<string, ComponentType>,
  { withoutParams = [] }: { withoutParams?: string[] } = {},
) {
  const Stack = createStackNavigator();
  return function FeatureStack({ route }: Props) {
    return (
      <Stack.Navigator screenOptions={screenOptions}>
        {Object.entries(screens).map(([name, component]) => (
          <Stack.Screen
            key={name}
            name={name}
            component={component}
            initialParams={withoutParams.includes(name) ? undefined : route?.params}
          />
        ))}
      </Stack.Navigator>
    );
  };
}
