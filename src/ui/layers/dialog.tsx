import { useRef, type ReactNode } from 'react';
import { Pressable, StyleSheet, View, type ScrollView } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useThemeColors } from '@/common/theme';
import { useMenuRoom } from '@/common/use-menu-beside';

import { CircleButton } from '../buttons';
import { FadeOverlay, Ground } from '../fade-overlay';
import { AboveKeyboard, dismissOnDrag, KeyboardAwareScrollView, useTightRoom } from '../keyboard';
import { PrimaryText, TITLE_GROWTH } from '../text';
import { Layer, usePresence } from './overlay';

const EXIT_MS = 200;

type Props = {
  open: boolean;
  onClose: () => void;
  /** Runs after the exit animation. Open the next layer or screen here. */
  onClosed?: () => void;
  title?: string;
  /** Its name for screen readers, where it has no title. */
  label?: string;
  /** Shows the title in red, for a question about an action that can't be undone. */
  critical?: boolean;
  /** False for a question that must be answered by a button. */
  backdropCloses?: boolean;
  /** Where the card stands. */
  place?: 'centre' | 'bottom';
  /** Identifies the text that a long body shows: each new text starts at its top. */
  bodyKey?: string;
  /** Keeps the body's end in view while it grows, or while the keyboard takes room from it. */
  staysAtEnd?: boolean;
  /** Stays in view above a scrolling body, where the title isn't enough. */
  header?: ReactNode;
  /** Stays in view under the body, unless the keyboard leaves too little room. */
  footer?: ReactNode;
  children: ReactNode;
};

/** The common frame of all questions and notices over a screen. */
export function Dialog(props: Props) {
  const { open, onClose, onClosed, title, critical, place = 'centre', children } = props;
  const { label, backdropCloses = true, bodyKey, staysAtEnd, header, footer } = props;
  const { present, shown } = usePresence(open, EXIT_MS, onClosed);
  const colors = useThemeColors();
  const insets = useSafeAreaInsets();
  const menuRoom = useMenuRoom();
  if (!present) return null;

  const atBottom = place === 'bottom';
  return (
    <Layer active={open} onClose={onClose}>
      <Animated.View
        style={[
          StyleSheet.absoluteFill,
          styles.shade,
          animated.moving,
          { opacity: shown ? 0.5 : 0 },
        ]}
      />
      <Ground value="secondaryBackground">
        <AboveKeyboard>
          <View
            style={[
              styles.frame,
              atBottom
                ? styles.frameAtBottom
                : { paddingTop: insets.top + 20, paddingBottom: insets.bottom + 20 },
              { paddingLeft: menuRoom + (atBottom ? 0 : 20) },
            ]}
          >
            <Pressable
              aria-hidden
              tabIndex={-1}
              style={StyleSheet.absoluteFill}
              onPress={backdropCloses ? onClose : undefined}
            />
            <Animated.View
              role="dialog"
              aria-modal
              aria-label={title?.trim() || label}
              style={[
                styles.card,
                atBottom && [styles.cardAtBottom, { paddingBottom: insets.bottom }],
                animated.moving,
                { backgroundColor: colors.secondaryBackground, borderColor: colors.borderColor },
                { opacity: shown ? 1 : 0, transform: entry(atBottom, shown) },
              ]}
            >
              {title ? (
                <View style={styles.header}>
                  <PrimaryText
                    role="heading"
                    maxFontSizeMultiplier={TITLE_GROWTH}
                    style={[
                      styles.title,
                      atBottom && styles.titleAtBottom,
                      { color: critical ? colors.modalButton : colors.titleText },
                    ]}
                  >
                    {title}
                  </PrimaryText>
                  <CircleButton icon="close" label="Close" size={32} onPress={onClose} />
                </View>
              ) : null}
              {header && <View style={styles.heading}>{header}</View>}
              <Body bodyKey={bodyKey} staysAtEnd={staysAtEnd} footer={footer}>
                {children}
              </Body>
            </Animated.View>
          </View>
        </AboveKeyboard>
      </Ground>
    </Layer>
  );
}

/** A component of its own: `useTightRoom` needs the `LayerId` that only a layer's content gets. */
function Body(props: Pick<Props, 'bodyKey' | 'staysAtEnd' | 'footer' | 'children'>) {
  const { bodyKey, staysAtEnd, footer, children } = props;
  const scroll = useRef<ScrollView>(null);
  const tight = useTightRoom();

  const showEnd = () => {
    if (staysAtEnd && !tight) scroll.current?.scrollToEnd();
  };

  return (
    <>
      <View style={styles.body}>
        <KeyboardAwareScrollView
          key={bodyKey}
          ref={scroll}
          followsField={tight && staysAtEnd}
          onLayout={showEnd}
          onContentSizeChange={showEnd}
          keyboardDismissMode={dismissOnDrag}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={styles.content}
        >
          {children}
          {tight && footer && <View>{footer}</View>}
        </KeyboardAwareScrollView>
        <FadeOverlay inside />
      </View>
      {!tight && footer && (
        <View style={styles.footer}>
          <FadeOverlay />
          {footer}
        </View>
      )}
    </>
  );
}

const entry = (atBottom: boolean, shown: boolean) =>
  atBottom ? [{ translateY: shown ? 0 : 80 }] : [{ scale: shown ? 1 : 0.9 }];

const animated = css.create({
  moving: { transitionProperty: ['opacity', 'transform'], transitionDuration: EXIT_MS },
});

const styles = StyleSheet.create({
  shade: { backgroundColor: '#000000' },
  frame: { flex: 1, justifyContent: 'center', paddingHorizontal: 20 },
  frameAtBottom: { justifyContent: 'flex-end', paddingHorizontal: 0 },
  card: {
    width: '100%',
    maxWidth: 480,
    // The keyboard leaves little room, and the field above it must stay in view.
    maxHeight: '100%',
    alignSelf: 'center',
    borderRadius: 16,
    borderWidth: 1,
    overflow: 'hidden',
  },
  cardAtBottom: {
    maxWidth: 640,
    maxHeight: '80%',
    borderBottomLeftRadius: 0,
    borderBottomRightRadius: 0,
  },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 20,
    paddingTop: 16,
    // The close button's touch area reaches a little into the body.
    paddingBottom: 6,
    marginBottom: -6,
    zIndex: 1,
  },
  title: { flex: 1, fontSize: 18, fontFamily: 'Manrope-SemiBold' },
  heading: { paddingHorizontal: 20, paddingTop: 20 },
  titleAtBottom: { fontSize: 20, fontFamily: 'Recoleta-Medium' },
  body: { flexShrink: 1 },
  content: { padding: 20, paddingBottom: 24, gap: 12 },
  footer: { paddingHorizontal: 20, paddingBottom: 20 },
});
