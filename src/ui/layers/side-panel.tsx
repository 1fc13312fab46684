import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';
import { useMenuRoom } from '@/common/use-menu-beside';

import { CustomHeader, type HeaderIcon } from '../headers';
import { AppImages } from '../icons/images';
import { AboveKeyboard, KeyboardAwareScrollView } from '../keyboard';
import { PrimaryView } from '../screen';
import { Layer, usePresence } from './overlay';

const SLIDE_MS = 200;

export type PanelProps = {
  open: boolean;
  onClose: () => void;
  title: string;
  /** What or whom it is about. */
  subtitle?: string;
  /** Beside the title. */
  icons?: HeaderIcon[];
  /** Shows a back arrow, as on a screen, instead of the cross. */
  leadsBack?: boolean;
  /** Stays in view under the fields: the panel's buttons. */
  footer?: ReactNode;
  /** False for a body that scrolls by itself, such as a long list. */
  scrolls?: boolean;
  /** Fields, one under the other. */
  children: ReactNode;
};

/**
 * Slides in from the right over the whole screen; a menu beside the screen stays in view. The
 * content is mounted anew at each opening.
 */
export function SidePanel(props: PanelProps) {
  const { open, onClose, title, subtitle, icons = [], leadsBack } = props;
  const { footer, scrolls = true, children } = props;
  const { present, shown } = usePresence(open, SLIDE_MS);
  const menuRoom = useMenuRoom();
  const { primaryBackground } = useThemeColors();
  if (!present) return null;
  const cross = { label: 'Close', path: AppImages.Close, onPress: onClose };
  return (
    <Layer active={open} onClose={onClose}>
      {menuRoom > 0 && (
        <Pressable
          aria-hidden
          tabIndex={-1}
          onPress={onClose}
          style={[styles.menu, { width: menuRoom, backgroundColor: primaryBackground }]}
        />
      )}
      <Animated.View
        role="dialog"
        aria-modal
        aria-label={title}
        style={[
          styles.fill,
          animated.sliding,
          { marginLeft: menuRoom, transform: [{ translateX: shown ? '0%' : '100%' }] },
        ]}
      >
        <PrimaryView>
          <CustomHeader
            title={title}
            subtitle={subtitle}
            onBack={leadsBack ? onClose : undefined}
            icons={leadsBack ? icons : [...icons, cross]}
          />
          <AboveKeyboard>
            {scrolls ? (
              <KeyboardAwareScrollView contentContainerStyle={styles.fields}>
                {children}
              </KeyboardAwareScrollView>
            ) : (
              <View style={styles.fill}>{children}</View>
            )}
            {footer}
          </AboveKeyboard>
        </PrimaryView>
      </Animated.View>
    </Layer>
  );
}

const animated = css.create({
  sliding: { transitionProperty: 'transform', transitionDuration: SLIDE_MS },
});

const styles = StyleSheet.create({
  fill: { flex: 1 },
  /** Dims the menu, which is out of reach meanwhile. */
  menu: { position: 'absolute', left: 0, top: 0, bottom: 0, opacity: 0.5 },
  fields: { padding: 20, gap: 20 },
});
