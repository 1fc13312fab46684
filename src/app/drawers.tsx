import { createDrawerNavigator, useDrawerStatus } from '@react-navigation/drawer';
import { useNavigationState, type RouteProp } from '@react-navigation/native';
import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { KeepScreen } from '@/common/use-keep-screen';
import { useMenuBeside } from '@/common/use-menu-beside';
import { inert } from '@/platform/inert';

import { Drawercontent } from './drawer-content';
import { menuRoutes } from './menu-routes';
import { useStartUpLoads } from './start-up-loads';

const Drawer = createDrawerNavigator();

/** The signed-in area: one feature for each route, and the side menu that leads to them. */
export function Drawers() {
  useStartUpLoads();
  const { secondaryBackground } = useThemeColors();
  const permanent = useMenuBeside();
  return (
    <Drawer.Navigator
      initialRouteName="Statistics"
      backBehavior="fullHistory"
      drawerContent={(props) => <Drawercontent {...props} permanent={permanent} />}
      screenLayout={(props) => <MenuScreen {...props} />}
      screenOptions={{
        headerShown: false,
        drawerType: permanent ? 'permanent' : 'front',
        drawerStyle: {
          width: permanent ? 320 : '75%',
          maxWidth: 400,
          backgroundColor: secondaryBackground,
        },
      }}
    >
      {Object.entries(menuRoutes).map(([name, component]) => (
        <Drawer.Screen key={name} name={name} component={component} />
      ))}
    </Drawer.Navigator>
  );
}

type MenuScreenProps = {
  children: ReactNode;
  route: RouteProp<Record<string, object | undefined>>;
};

/** Draws a feature only while it is the menu's current one, so that it starts afresh each time. */
function MenuScreen({ children, route }: MenuScreenProps) {
  const current = useNavigationState(({ routes, index }) => routes[index].key === route.key);
  const [changedForms, setChangedForms] = useState(0);
  const beside = useMenuBeside();
  const covered = useDrawerStatus() === 'open' && !beside;
  if (!current && !changedForms) return null;
  return (
    <View style={styles.screen} {...inert(covered)}>
      <KeepScreen value={setChangedForms}>{children}</KeepScreen>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
