import { createDrawerNavigator, useDrawerStatus } from '@react-navigation/drawer';
import { useNavigationState, type RouteProp } from '@react-navigation/native';
import { useLayoutEffect, useState, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { KeepMounted } from '@/common/use-keep-mounted';
import { useMenuBeside, useMenuRoom } from '@/common/use-menu-beside';
import { inert } from '@/platform/inert';
import { retryStartUpData } from '@/session/start-up-data';
import { PageBoundary } from '@/ui/error-boundary';

import { Drawercontent } from './drawer-content';
import { menuRoutes } from './menu-routes';
import { useStartUpLoads } from './use-start-up-loads';

const Drawer = createDrawerNavigator();

const WIDTH_BESIDE = 320;

/** The signed-in area: one feature for each route, and the side menu that leads to them. */
export function Drawers() {
  useStartUpLoads();
  const { secondaryBackground } = useThemeColors();
  const permanent = useMenuBeside();
  const { width } = useWindowDimensions();
  useLayoutEffect(() => {
    useMenuRoom.setState(permanent ? WIDTH_BESIDE : 0, true);
    return () => useMenuRoom.setState(0, true);
  }, [permanent]);
  return (
    <Drawer.Navigator
      initialRouteName="Statistics"
      backBehavior="fullHistory"
      drawerContent={(props) => <Drawercontent {...props} permanent={permanent} />}
      screenLayout={(props) => <MenuScreen {...props} />}
      screenListeners={{ focus: () => void retryStartUpData() }}
      screenOptions={{
        headerShown: false,
        drawerType: permanent ? 'permanent' : 'front',
        drawerStyle: {
          // Not a percentage: the closed menu is moved off the screen by exactly this width.
          width: permanent ? WIDTH_BESIDE : width * 0.75,
          backgroundColor: secondaryBackground,
        },
      }}
    >
      {Object.entries(menuRoutes).map(([name, getComponent]) => (
        <Drawer.Screen key={name} name={name} getComponent={getComponent} />
      ))}
    </Drawer.Navigator>
  );
}

type MenuScreenProps = {
  children: ReactNode;
  route: RouteProp<Record<string, object | undefined>>;
};

/**
 * Unmounts a feature when another menu page opens, so that it starts afresh each time, unless it
 * holds a dirty form.
 */
function MenuScreen({ children, route }: MenuScreenProps) {
  const current = useNavigationState(({ routes, index }) => routes[index].key === route.key);
  const [changedForms, setChangedForms] = useState(0);
  const beside = useMenuBeside();
  const covered = useDrawerStatus() === 'open' && !beside;
  if (!current && !changedForms) return null;
  return (
    <View style={styles.screen} {...inert(covered)}>
      <KeepMounted value={setChangedForms}>
        <PageBoundary>{children}</PageBoundary>
      </KeepMounted>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
