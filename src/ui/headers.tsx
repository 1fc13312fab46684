import { DrawerActions } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { Keyboard, StyleSheet, View, type ImageSourcePropType } from 'react-native';

import { goBack, navigationRef } from '@/common/navigation';
import { useThemeColors } from '@/common/theme';
import { useMenuBeside } from '@/common/use-menu-beside';

import { Icon } from './icons/icon';
import { AppImages } from './icons/images';
import { CustomIcon, SVG } from './icons/svg-icon';
import { Pressable } from './pressable';
import { touchArea } from './touch-area';
import { PrimaryText, TITLE_GROWTH } from './text';
import { useWayBack } from './use-way-back';

export type HeaderIcon = {
  /** What a press does, for screen readers. */
  label: string;
  onPress: () => void;
  /** An icon path or an image of `AppImages`. */
  path?: string;
  source?: ImageSourcePropType;
  /** A count on the icon, such as that of the applied filters; a 0 isn't shown. */
  badge?: number;
};

type HeaderProps = {
  title: string;
  icons?: HeaderIcon[];
  /** A row for the screen's tabs. */
  chips?: ReactNode;
  /** At the far end of the title's row, such as a choice between two views. */
  aside?: ReactNode;
  children?: ReactNode;
};

/**
 * The header of a feature's first screen: menu button, title, actions, tabs. Where another screen
 * opened this one, an arrow leads back there in place of the menu button.
 */
export function HeaderComponent(props: HeaderProps) {
  const { title, icons, chips, aside, children } = props;
  const wayBack = useWayBack();
  return (
    <Frame>
      <View style={styles.titleRow}>
        <View style={styles.start}>
          {wayBack ? <BackArrow onPress={() => goBack()} /> : <MenuButton />}
          <PrimaryText
            role="heading"
            aria-level={1}
            maxFontSizeMultiplier={TITLE_GROWTH}
            style={styles.title}
          >
            {title}
          </PrimaryText>
        </View>
        <Icons icons={icons} />
        {aside}
      </View>
      {chips}
      {children}
    </Frame>
  );
}

type CustomHeaderProps = {
  title: string;
  subtitle?: string;
  icons?: HeaderIcon[];
  /** Shows the back arrow. Without it, the texts are centred. */
  onBack?: () => void;
  children?: ReactNode;
};

/** The header of inner screens and steps. The screen handles back; the title may hold a name. */
export function CustomHeader(props: CustomHeaderProps) {
  const { title, subtitle, onBack, icons, children } = props;
  const { secondaryText } = useThemeColors();
  const align = { textAlign: onBack ? 'left' : 'center' } as const;
  return (
    <Frame>
      <View style={styles.titleRow}>
        <View style={[styles.start, styles.fill]}>
          {onBack && <BackArrow onPress={onBack} />}
          <PrimaryText
            role="heading"
            aria-level={1}
            numberOfLines={2}
            maxFontSizeMultiplier={TITLE_GROWTH}
            style={[styles.title, styles.inner, align]}
          >
            {title}
          </PrimaryText>
        </View>
        <Icons icons={icons} />
      </View>
      {subtitle ? (
        <PrimaryText numberOfLines={2} style={[align, { color: secondaryText }]}>
          {subtitle}
        </PrimaryText>
      ) : null}
      {children}
    </Frame>
  );
}

function Frame({ children }: { children: ReactNode }) {
  const { borderColor } = useThemeColors();
  return <View style={[styles.frame, { borderColor }]}>{children}</View>;
}

function MenuButton() {
  const { primaryText } = useThemeColors();
  if (useMenuBeside()) return null;
  return (
    <Pressable
      role="button"
      aria-label="Menu"
      style={styles.menu}
      onPress={() => {
        navigationRef.dispatch(DrawerActions.toggleDrawer());
        Keyboard.dismiss();
      }}
    >
      <SVG d={AppImages.DrawerMenu} width={24} height={24} color={primaryText} />
    </Pressable>
  );
}

function BackArrow({ onPress }: { onPress: () => void }) {
  const { primaryText } = useThemeColors();
  return (
    <Pressable role="button" aria-label="Back" style={styles.menu} onPress={onPress}>
      <Icon name="arrow-back" type="Ionicons" size={22} color={primaryText} />
    </Pressable>
  );
}

function Icons({ icons = [] }: Pick<HeaderProps, 'icons'>) {
  const { primaryText, buttonText, buttonBackground } = useThemeColors();
  if (!icons.length) return null;
  return (
    <View style={styles.icons}>
      {icons.map(({ label, onPress, badge, ...icon }) => {
        const adds = icon.source === AppImages.add;
        return (
          <Pressable
            key={label}
            role="button"
            aria-label={badge ? `${label}, ${badge} set` : label}
            onPress={onPress}
            style={adds ? styles.adding : styles.icon}
          >
            <View style={adds && [styles.box, { backgroundColor: buttonBackground }]}>
              <CustomIcon {...icon} color={adds ? buttonText : primaryText} badgeCount={badge} />
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  frame: { borderBottomWidth: 1, paddingHorizontal: 20, paddingVertical: 12, gap: 12 },
  titleRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
  },
  start: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  menu: {
    width: 44,
    height: 44,
    alignItems: 'flex-start',
    justifyContent: 'center',
    ...touchArea(35, 35),
  },
  icon: touchArea(22, 22),
  adding: touchArea(32, 36),
  box: { width: 36, height: 32, borderRadius: 8, justifyContent: 'center' },
  title: { flexShrink: 1, fontFamily: 'Recoleta-Medium', fontSize: 22 },
  inner: { flex: 1, fontSize: 20 },
  icons: { flexDirection: 'row', alignItems: 'center', gap: 16 },
});
