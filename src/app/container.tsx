import { DefaultTheme, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { StyleSheet, View } from 'react-native';

import { navigationRef } from '@/common/navigation';
import { useThemeColors } from '@/common/theme';
import { AuthStack } from '@/features/signin';
import { inert } from '@/platform/inert';
import { ErrorBoundary } from '@/ui/error-boundary';
import { screenOptions } from '@/ui/feature-stack';
import { Notice } from '@/ui/layers/notice';
import { OverlayHost, useCovered } from '@/ui/layers/overlay';
import { Toasts } from '@/ui/layers/toasts';
import { touchWatch } from '@/ui/shield';

import { Drawers } from './drawers';
import { useBackgroundRule, useExitRule } from './lifecycle';
import { AboveOfflineBanner, OfflineBannerBottom } from './offline-banner';
import { SplashScreen } from './splash-screen';

const Stack = createStackNavigator();

/** The navigation container with the three roots of the app, and what lies above them. */
export function Container() {
  useExitRule();
  useBackgroundRule();
  const { primaryBackground } = useThemeColors();
  const theme = {
    ...DefaultTheme,
    colors: { ...DefaultTheme.colors, background: primaryBackground },
  };
  return (
    <NavigationContainer
      ref={navigationRef}
      theme={theme}
      documentTitle={{ enabled: false }}
      navigationInChildEnabled
    >
      <AboveOfflineBanner>
        <View style={styles.fill} {...touchWatch}>
          <Screens />
          <Notice />
          <OverlayHost />
          <Toasts />
        </View>
      </AboveOfflineBanner>
      <OfflineBannerBottom />
    </NavigationContainer>
  );
}

function Screens() {
  const covered = useCovered();
  return (
    <View style={styles.fill} {...inert(covered)}>
      <Stack.Navigator screenOptions={screenOptions}>
        <Stack.Screen name="Splashscreen" component={SplashScreen} />
        <Stack.Screen name="Auth" component={SigningIn} />
        {/* A swipe back would lead to sign-in with a live session. */}
        <Stack.Screen name="App" component={SignedIn} options={{ gestureEnabled: false }} />
      </Stack.Navigator>
    </View>
  );
}

const SigningIn = () => (
  <ErrorBoundary>
    <AuthStack />
  </ErrorBoundary>
);

const SignedIn = () => (
  <ErrorBoundary>
    <Drawers />
  </ErrorBoundary>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
