import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';
import { openStorePage } from '@/platform/app-store';
import { PrimaryButton } from '@/ui/buttons';
import { AppImages } from '@/ui/icons/images';
import { CustomIcon } from '@/ui/icons/svg-icon';
import { Pressable } from '@/ui/pressable';
import { PrimaryView } from '@/ui/screen';
import { PrimaryText } from '@/ui/text';

type Props = {
  /** Runs after a tap beside the card. */
  onClose: () => void;
  children: ReactNode;
};

export function FullScreenModal({ onClose, children }: Props) {
  const { borderColor, titleText } = useThemeColors();
  return (
    <PrimaryView>
      <Pressable
        role="button"
        aria-label="Not now"
        style={StyleSheet.absoluteFill}
        onPress={onClose}
      />
      <View style={styles.centre}>
        <Animated.View style={[styles.card, animated.card, { borderColor }]}>
          <View style={styles.head}>
            <CustomIcon source={AppImages.fileInfo} color={titleText} />
            <PrimaryText role="heading" aria-level={1} style={styles.title}>
              Version update!
            </PrimaryText>
          </View>
          <PrimaryText>{children}</PrimaryText>
          <PrimaryButton title="Update" onPress={openStorePage} />
        </Animated.View>
      </View>
    </PrimaryView>
  );
}

const arrive = { from: { opacity: 0, transform: [{ scale: 0.8 }] } };

const animated = css.create({
  card: { animationName: arrive, animationDuration: 300, animationTimingFunction: 'ease-out' },
});

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none' },
  card: { width: '90%', maxWidth: 480, borderWidth: 1, borderRadius: 16, padding: 20, gap: 20 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { fontFamily: 'Manrope-SemiBold', fontSize: 20 },
});
