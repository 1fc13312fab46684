import type { FlashListRef } from '@shopify/flash-list';
import {
  createContext,
  useContext,
  useEffect,
  useRef,
  type ComponentProps,
  type ReactNode,
  type Ref,
} from 'react';
import {
  Platform,
  Pressable,
  StyleSheet,
  useWindowDimensions,
  View,
  type ScrollView,
  type ScrollViewProps,
} from 'react-native';
import {
  Gesture,
  GestureDetector,
  PointerType,
  type NativeGesture,
} from 'react-native-gesture-handler';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSpring,
  withTiming,
  type SharedValue,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';

import { useThemeColors } from '@/common/theme';
import { useMenuRoom } from '@/common/use-menu-beside';

import { CircleButton } from '../buttons';
import { FadeOverlay, Ground } from '../fade-overlay';
import { KeyboardAwareScrollView, useCoveredBottom, useTightRoom } from '../keyboard';
import { RowList } from '../row-list';
import { PrimaryText, TITLE_GROWTH } from '../text';
import { BottomBar } from './bottom-bar';
import { Layer, usePresence } from './overlay';

const SLIDE_MS = 300;
const slide = { duration: SLIDE_MS, easing: Easing.inOut(Easing.quad) };
const spring = { damping: 100, stiffness: 400, mass: 1 };

/** Up to this height a sheet may exceed its share, which in landscape has no room for the body. */
const LOWEST = 320;
const HIGHEST_SHARE = 0.92;

/** A drag that ends further than this below the open position closes the sheet. */
const CLOSE_BELOW = 50;

/** The grab bar's height with its margins: a mouse drags only here, and selects text elsewhere. */
const GRAB_AREA = 24;

type Props = {
  open: boolean;
  /** Called by the cross, the backdrop, back and a drag down. The caller closes the sheet. */
  onClose: () => void;
  /** Runs after the exit animation. Open the next layer or screen here. */
  onClosed?: () => void;
  /** What the cross does, where that is more than closing. */
  onCross?: () => void;
  title?: string;
  /** Its name for screen readers, where it has no title. */
  label?: string;
  /** The title in red: something in the sheet is wrong. */
  critical?: boolean;
  /** Its greatest share of the screen's height. Without a `SheetList` it fits its content. */
  height: `${number}%`;
  /** False where the content has drags of its own, such as a long form. */
  drag?: boolean;
  /** A field in the sheet takes over the typing from one below, so the keyboard stays open. */
  takesTyping?: boolean;
  /** Stays in view above a scrolling body: a search box. */
  header?: ReactNode;
  /** Stays in view under the body: the sheet's buttons. */
  footer?: ReactNode;
  children: ReactNode;
};

/** The bottom sheet of all screens. A body that scrolls is a `SheetScroll` or a `SheetList`. */
export function Sheet(props: Props) {
  const { open, onClose, onClosed, takesTyping, ...panel } = props;
  const { present } = usePresence(open, SLIDE_MS, onClosed);
  if (!present) return null;
  return (
    <Layer active={open} takesTyping={takesTyping} onClose={onClose}>
      <Ground value="secondaryBackground">
        <Panel {...panel} open={open} onClose={onClose} />
      </Ground>
    </Layer>
  );
}

type BodyDrag = { scrolled: SharedValue<number>; scrolling: NativeGesture; highest: number };
const SheetContext = createContext<BodyDrag | null>(null);

function Panel(props: Omit<Props, 'onClosed' | 'takesTyping'>) {
  const { open, onClose, onCross = onClose, title, label, critical, height, drag = true } = props;
  const { header, footer, children } = props;
  const colors = useThemeColors();
  const coveredBottom = useCoveredBottom();
  const screen = useWindowDimensions();
  const highest = Math.max(
    (screen.height * parseFloat(height)) / 100,
    Math.min(LOWEST, screen.height * HIGHEST_SHARE),
  );
  // Grows by what the keyboard covers, at most up to the status bar.
  const belowStatusBar = screen.height - useSafeAreaInsets().top;
  const grown = Math.max(highest, Math.min(highest + coveredBottom, belowStatusBar));
  const maxHeight = useTightRoom() ? grown : highest;

  /** 0 when the panel is open, 1 when it is below the screen. */
  const away = useSharedValue(1);
  const panelHeight = useSharedValue(highest);
  const dragged = useSharedValue(0);
  const scrolled = useSharedValue(0);
  const scrolledAtStart = useSharedValue(0);
  const onBar = useSharedValue(false);
  const selectsText = useSharedValue(false);

  useEffect(() => {
    away.set(withTiming(open ? 0 : 1, slide));
  }, [open, away]);

  const scrolling = Gesture.Native();
  const pull = Gesture.Pan()
    .enabled(drag)
    .activeOffsetY([-10, 10])
    .failOffsetX([-20, 20])
    .simultaneousWithExternalGesture(scrolling)
    .onBegin(({ pointerType, y }) => {
      onBar.set(y <= GRAB_AREA);
      selectsText.set(pointerType === PointerType.MOUSE && !onBar.get());
    })
    .onStart(() => {
      scrolledAtStart.set(onBar.get() ? 0 : scrolled.get());
    })
    .onUpdate(({ translationY }) => {
      // A body that is scrolled down scrolls back first; the panel follows the rest of the drag.
      if (selectsText.get() || (scrolled.get() > 0 && !onBar.get())) return;
      dragged.set(withSpring(Math.max(0, translationY - scrolledAtStart.get()), spring));
    })
    .onEnd(() => {
      const closes = dragged.get() > CLOSE_BELOW;
      if (closes) scheduleOnRN(onClose);
      // The panel also slides back if the caller keeps the sheet open.
      dragged.set(withDelay(closes ? SLIDE_MS : 0, withSpring(0, spring)));
    });

  const panelStyle = useAnimatedStyle(() => ({
    transform: [{ translateY: away.get() * panelHeight.get() + dragged.get() }],
  }));
  const backdropStyle = useAnimatedStyle(() => ({
    opacity: 0.5 * (1 - away.get()) * (1 - Math.min(1, dragged.get() / panelHeight.get())),
  }));

  return (
    <View style={[styles.frame, { paddingLeft: useMenuRoom() }]}>
      <Animated.View
        style={[
          StyleSheet.absoluteFill,
          { backgroundColor: colors.primaryBackground },
          backdropStyle,
        ]}
      >
        <Pressable aria-hidden tabIndex={-1} style={styles.fill} onPress={onClose} />
      </Animated.View>
      <GestureDetector gesture={pull} userSelect="text">
        <Animated.View
          role="dialog"
          aria-modal
          aria-label={title?.trim() || label}
          onLayout={({ nativeEvent }) => panelHeight.set(nativeEvent.layout.height)}
          style={[
            styles.panel,
            { maxHeight, paddingBottom: coveredBottom },
            { backgroundColor: colors.secondaryBackground },
            panelStyle,
          ]}
        >
          {drag && (
            <View style={styles.grabArea}>
              <View style={[styles.grabBar, { backgroundColor: colors.secondaryText }]} />
            </View>
          )}
          {title ? (
            <View style={[styles.titleRow, !drag && styles.withoutGrabBar]}>
              <PrimaryText
                role={title.trim() ? 'heading' : undefined}
                maxFontSizeMultiplier={TITLE_GROWTH}
                style={[styles.title, critical && { color: colors.modalButton }]}
              >
                {title}
              </PrimaryText>
              <CircleButton icon="close" label="Close" onPress={onCross} />
            </View>
          ) : null}
          {header && <View style={styles.inset}>{header}</View>}
          <SheetContext value={{ scrolled, scrolling, highest }}>
            <View style={styles.body}>{children}</View>
          </SheetContext>
          {footer && (
            <BottomBar style={[styles.inset, styles.footer]}>
              <FadeOverlay />
              {footer}
            </BottomBar>
          )}
        </Animated.View>
      </GestureDetector>
    </View>
  );
}

/** How high the body of the surrounding sheet may be; undefined outside of sheets. */
export const useSheetHeight = () => useContext(SheetContext)?.highest;

function useBody() {
  const body = useContext(SheetContext);
  if (!body) throw new Error('A sheet body stands inside a Sheet');
  return body;
}

type ScrollProps = ScrollViewProps & { ref?: Ref<ScrollView> };

/** Tells the sheet how far its body is scrolled, so that one drag moves either body or sheet. */
function BodyScroll({ onScroll, ...rest }: ScrollProps) {
  const body = useBody();
  return (
    <GestureDetector gesture={body.scrolling} userSelect="text">
      <KeyboardAwareScrollView
        bounces={false}
        overScrollMode="never"
        scrollEventThrottle={16}
        {...rest}
        onScroll={(event) => {
          body.scrolled.set(event.nativeEvent.contentOffset.y);
          onScroll?.(event);
        }}
      />
    </GestureDetector>
  );
}

/**
 * The body of a sheet whose content may be higher than the sheet. It takes the focus, so that a
 * keyboard can scroll plain text.
 */
export const SheetScroll = ({ contentContainerStyle, ...rest }: ScrollProps) => (
  <View style={styles.body}>
    <BodyScroll
      tabIndex={0}
      {...rest}
      contentContainerStyle={[styles.scrollContent, contentContainerStyle]}
    />
    <FadeOverlay inside />
  </View>
);

type ListProps<Row> = ComponentProps<typeof RowList<Row>> & {
  /** The search text: each change scrolls to the top, where the best match is. */
  scrollToTopKey?: string;
};

/** The body of a sheet that holds a long list: the sheet stays at its full height. */
export function SheetList<Row>({ scrollToTopKey, ...props }: ListProps<Row>) {
  const { highest } = useBody();
  const list = useRef<FlashListRef<Row>>(null);
  useEffect(() => list.current?.scrollToTop({ animated: false }), [scrollToTopKey]);
  return (
    <View style={[styles.body, { height: highest }]}>
      <RowList
        ref={list}
        maintainVisibleContentPosition={{ disabled: true }}
        contentContainerStyle={styles.listContent}
        {...props}
        renderScrollComponent={BodyScroll}
      />
      <FadeOverlay inside />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  body: { flexShrink: 1 },
  frame: { flex: 1, justifyContent: 'flex-end' },
  panel: {
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    overflow: 'hidden',
  },
  grabArea: {
    height: GRAB_AREA,
    alignItems: 'center',
    justifyContent: 'center',
    ...Platform.select({ web: { userSelect: 'none' } }),
  },
  grabBar: { width: 50, height: 4, borderRadius: 2 },
  withoutGrabBar: { marginTop: 16 },
  titleRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 20,
    paddingTop: 2,
    paddingBottom: 12,
  },
  title: { flex: 1, fontFamily: 'Recoleta-Medium', fontSize: 20 },
  inset: { paddingHorizontal: 20, paddingBottom: 12 },
  footer: { paddingTop: 12 },
  listContent: { paddingHorizontal: 20, paddingTop: 12, paddingBottom: 30 },
  scrollContent: { padding: 20, paddingTop: 12, paddingBottom: 24, gap: 16 },
});
