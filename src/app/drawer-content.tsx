import { useDrawerStatus, type DrawerContentComponentProps } from '@react-navigation/drawer';
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, {
  css,
  FadeIn,
  FadeInUp,
  FadeOutUp,
  LinearTransition,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScheme, useThemeColors } from '@/common/theme';
import { useBackHandler } from '@/common/use-back-handler';
import { inert } from '@/platform/inert';
import { pressedByEnter } from '@/platform/press-keys';
import { useSession } from '@/session/context';
import type { MenuEntry, SubMenuEntry } from '@/session/records';
import { ProfileHeader } from '@/shared-views/people/profile-header';
import { Icon } from '@/ui/icons/icon';
import { AppImages } from '@/ui/icons/images';
import { Use_Icons } from '@/ui/icons/menu-icons';
import { SVG } from '@/ui/icons/svg-icon';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';
import { touchArea } from '@/ui/touch-area';

import { LogoutModal } from './logout-modal';
import { ThemeModal } from './theme-modal';

/** The side menu: who is signed in, the pages he may open, appearance and sign-out. */
export function Drawercontent({
  state,
  navigation,
  permanent,
}: DrawerContentComponentProps & { permanent: boolean }) {
  const colors = useThemeColors();
  const insets = useSafeAreaInsets();
  const { renderMenuFromPermissionV3: menu } = useSession();
  const [expanded, setExpanded] = useState<string | null>(null);
  const open = useDrawerStatus() === 'open';
  const close = () => navigation.closeDrawer();
  useBackHandler(open && !permanent, close);

  // A group in which the user may open no page looks like a page here, but has no screen.
  const entries = menu.filter(
    ({ isColapsible, appRoute }) => isColapsible || state.routeNames.includes(appRoute),
  );
  const current = state.routes[state.index].name;
  const go = (route: string) => (route === current ? close() : navigation.navigate(route));

  const list = useRef<ScrollView>(null);
  const seen = useRef({ top: 0, height: 0 });
  /** Scrolls to the end of a group at the foot of the menu: its entries would open out of sight. */
  function showUpTo(bottom: number) {
    const { top, height } = seen.current;
    if (bottom > top + height) list.current?.scrollTo({ y: bottom - height });
  }

  return (
    <View
      role="navigation"
      aria-hidden={!open && !permanent}
      {...inert(!open && !permanent)}
      style={[
        styles.menu,
        { backgroundColor: colors.primaryBackground },
        { paddingTop: insets.top, paddingLeft: insets.left },
      ]}
    >
      <ScrollView
        ref={list}
        contentContainerStyle={styles.entries}
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => {
          seen.current = { ...seen.current, top: nativeEvent.contentOffset.y };
        }}
        onLayout={({ nativeEvent }) => {
          seen.current = { ...seen.current, height: nativeEvent.layout.height };
        }}
      >
        <ProfileHeader onPress={() => go('Profile settings')} />
        {entries.map((entry) =>
          entry.isColapsible ? (
            <DrawerCollapsibleItem
              key={entry.labelName}
              entry={entry}
              current={current}
              expanded={expanded === entry.labelName}
              onExpanded={showUpTo}
              onToggle={() => setExpanded(expanded === entry.labelName ? null : entry.labelName)}
              onOpen={go}
            />
          ) : (
            <FlatEntry
              key={entry.labelName}
              entry={entry}
              focused={entry.appRoute === current}
              onPress={() => {
                setExpanded(null);
                go(entry.appRoute);
              }}
            />
          ),
        )}
      </ScrollView>
      <Footer />
    </View>
  );
}

type EntryProps = { entry: SubMenuEntry; focused: boolean; onPress: () => void };

function FlatEntry({ entry, focused, onPress }: EntryProps) {
  const colors = useThemeColors();
  const color = focused ? colors.titleText : colors.primaryText;
  return (
    <Pressable
      role="link"
      {...pressedByEnter}
      aria-current={focused ? 'page' : undefined}
      onPress={onPress}
      style={[styles.entry, focused && { backgroundColor: colors.borderColor }]}
    >
      <MenuIcon name={entry.appIcon} color={color} />
      <PrimaryText style={[styles.label, { color }]}>{entry.labelName}</PrimaryText>
    </Pressable>
  );
}

type GroupProps = {
  entry: MenuEntry;
  current: string;
  expanded: boolean;
  onToggle: () => void;
  /** Called with the group's bottom edge, measured from the top of the list. */
  onExpanded: (bottom: number) => void;
  onOpen: (route: string) => void;
};

/** A group of entries. Its header only opens and closes it. */
function DrawerCollapsibleItem(props: GroupProps) {
  const { entry, current, expanded, onToggle, onExpanded, onOpen } = props;
  const colors = useThemeColors();
  const focused = !expanded && entry.appRoute === current;
  return (
    <Animated.View
      layout={LinearTransition.duration(220)}
      onLayout={({ nativeEvent: { layout } }) => {
        if (expanded) onExpanded(layout.y + layout.height);
      }}
    >
      <Pressable
        role="button"
        aria-expanded={expanded}
        onPress={onToggle}
        style={[
          styles.entry,
          styles.group,
          expanded && { borderColor: colors.borderColor },
          focused && { backgroundColor: colors.borderColor },
        ]}
      >
        <MenuIcon name={entry.appIcon} color={expanded ? colors.titleText : colors.primaryText} />
        <PrimaryText style={[styles.label, styles.fill]}>{entry.labelName}</PrimaryText>
        <Animated.View style={[animated.chevron, expanded && animated.chevronUp]}>
          <Icon name="angle-down" type="FontAwesome" size={24} color={colors.primaryText} />
        </Animated.View>
      </Pressable>
      {expanded && (
        <Animated.View
          entering={FadeInUp.duration(200)}
          exiting={FadeOutUp.duration(180)}
          style={styles.subMenu}
        >
          {entry.subMenu.map((sub) => (
            <FlatEntry
              key={sub.labelName}
              entry={sub}
              focused={sub.appRoute === current}
              onPress={() => onOpen(sub.appRoute)}
            />
          ))}
        </Animated.View>
      )}
    </Animated.View>
  );
}

function MenuIcon({ name, color }: { name: string; color: string }) {
  const Drawing = Use_Icons[name] ?? Use_Icons.Stagnant;
  return <Drawing iconColor={color} />;
}

function Footer() {
  const { borderColor } = useThemeColors();
  const scheme = useScheme();
  const insets = useSafeAreaInsets();
  const [choosing, setChoosing] = useState(false);
  const [leaving, setLeaving] = useState(false);
  return (
    <Animated.View
      entering={FadeIn.duration(150)}
      style={[styles.footer, { borderColor, paddingBottom: insets.bottom + 20 }]}
    >
      <FooterRow
        label="Appearance"
        path={scheme === 'dark' ? AppImages.AppearanceDark : AppImages.AppearanceLight}
        onPress={() => setChoosing(true)}
      />
      <FooterRow label="Logout" path={AppImages.LogOut} onPress={() => setLeaving(true)} />
      <ThemeModal open={choosing} onClose={() => setChoosing(false)} />
      <LogoutModal open={leaving} onClose={() => setLeaving(false)} />
    </Animated.View>
  );
}

function FooterRow({ label, path, onPress }: { label: string; path: string; onPress: () => void }) {
  return (
    <Pressable role="button" onPress={onPress} style={styles.footerRow}>
      <SVG d={path} width={24} height={24} />
      <PrimaryText style={styles.label}>{label}</PrimaryText>
    </Pressable>
  );
}

const animated = css.create({
  chevron: {
    transform: [{ rotate: '0deg' }, { scale: 0.98 }],
    transitionProperty: 'transform',
    transitionDuration: 220,
  },
  chevronUp: { transform: [{ rotate: '180deg' }, { scale: 1 }] },
});

const styles = StyleSheet.create({
  fill: { flex: 1 },
  menu: { flex: 1 },
  entries: { padding: 12, gap: 8 },
  entry: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 15,
    paddingHorizontal: 12,
    borderRadius: 8,
  },
  // The border takes a point of the padding, so that all icons are aligned.
  group: { borderRadius: 4, borderWidth: 1, borderColor: 'transparent', paddingHorizontal: 11 },
  subMenu: { marginLeft: 15, paddingTop: 4, gap: 4 },
  label: { flexShrink: 1, fontSize: 18 },
  footer: { borderTopWidth: 1, padding: 24, gap: 20 },
  footerRow: { flexDirection: 'row', alignItems: 'center', gap: 15, ...touchArea(24) },
});
