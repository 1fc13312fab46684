import { useNavigation, type NavigationProp } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';
import { useSession } from '@/session/context';
import { HeaderComponent } from './headers';
import { PrimaryView } from './screen';
import { PrimaryText } from './text';

/** The side menu's current route, seen from a screen at any depth below it. */
function menuRouteOf(navigation: NavigationProp<object> | undefined): string {
  const state = navigation?.getState();
  if (!state) return '';
  return state.type === 'drawer'
    ? state.routes[state.index].name
    : menuRouteOf(navigation?.getParent());
}

/** Stands in for a feature that this version doesn't have. */
export function NotBuiltYet() {
  const { secondaryText } = useThemeColors();
  const { renderMenuFromPermissionV3: menu } = useSession();
  const route = menuRouteOf(useNavigation());
  const entries = menu.flatMap((entry) => [entry, ...entry.subMenu]);
  const title = entries.find(({ appRoute }) => appRoute === route)?.labelName ?? route;
  return (
    <PrimaryView>
      <HeaderComponent title={title} />
      <View style={styles.page}>
        <PrimaryText style={[styles.text, { color: secondaryText }]}>
          This page is not built yet.
        </PrimaryText>
      </View>
    </PrimaryView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 20 },
  text: { textAlign: 'center' },
});
