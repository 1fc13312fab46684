import { useEffect, useImperativeHandle, useRef, useState, type RefObject } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  css,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';

import { useThemeColors, type Palette } from '@/common/theme';
import {
  dismissToastRef,
  isOver,
  SOMETHING_WENT_WRONG,
  TOAST_MS,
  toastRef,
  useSimpleToast,
  type SimpleToast,
  type ToastMessage,
} from '@/common/toast';
import { useMenuRoom } from '@/common/use-menu-beside';
import { announce } from '@/platform/announce';

import { useKeyboardHeight } from '../keyboard';
import { PrimaryText } from '../text';
import { heightOfBars } from './bottom-bar';
import { createHoldTimer } from './hold-timer';

const ENTER_MS = 220;
const EXIT_MS = 180;
const REST_BELOW = 20;
const ABOVE_BOTTOM = 50;
const ABOVE_BAR = 12;
const CLOSE_BELOW = 60;

/** The shared toast and the simple one, above every other layer. */
export function Toasts() {
  const area = useRef<View>(null);
  return (
    <View ref={area} collapsable={false} style={[styles.area, { left: useMenuRoom() }]}>
      <CustomToast area={area} />
      <LatestSimpleToast />
    </View>
  );
}

function looks(type: unknown, colors: Palette) {
  if (type === undefined || type === 'success') {
    return { backgroundColor: colors.primaryText, color: colors.buttonText };
  }
  if (type === 'warning') {
    return { backgroundColor: colors.buttonBackground, color: colors.buttonText };
  }
  return { backgroundColor: colors.modalButton, color: colors.primaryBackground };
}

/** React can't render an object, and the service's message may be one. */
const wording = (text: unknown) =>
  typeof text === 'string' || typeof text === 'number' ? text : SOMETHING_WENT_WRONG;

const say = (text: unknown) => announce(String(wording(text)));

/** Tells the toasts apart: the exit animation of one may end after the next one has appeared. */
let count = 0;

/**
 * The shared toast behind `toastRef`. A new message replaces the one on screen. A finger on the
 * toast keeps it there, and a drag down dismisses it.
 */
function CustomToast({ area }: { area: RefObject<View | null> }) {
  const colors = useThemeColors();
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardHeight();
  const [message, setMessage] = useState<ToastMessage | null>(null);
  const [bars, setBars] = useState(0);
  const below = useSharedValue(REST_BELOW);
  const opacity = useSharedValue(0);
  const lastShown = useRef({ text: undefined as unknown, at: 0 });

  const clear = (turn: number) => {
    if (turn === count) setMessage(null);
  };
  function dismiss() {
    const turn = count;
    below.set(withTiming(REST_BELOW, { duration: EXIT_MS }));
    opacity.set(
      withTiming(0, { duration: EXIT_MS }, (finished) => {
        if (finished) scheduleOnRN(clear, turn);
      }),
    );
  }
  const [timer] = useState(() => createHoldTimer(dismiss));
  useEffect(() => timer.stop, [timer]);

  useImperativeHandle(toastRef, () => ({
    show(next) {
      count += 1;
      lastShown.current = { text: next.text, at: Date.now() };
      setMessage(next);
      if (area.current) heightOfBars(area.current).then(setBars);
      say(next.text);
      below.set(REST_BELOW);
      opacity.set(0);
      below.set(withTiming(0, { duration: ENTER_MS }));
      opacity.set(withTiming(1, { duration: ENTER_MS }));
      timer.start(next.duration ?? TOAST_MS.usual);
    },
  }));
  useImperativeHandle(dismissToastRef, () => (text) => {
    if (!isOver(lastShown.current, text)) return;
    timer.stop();
    dismiss();
  });

  const drag = Gesture.Pan()
    .onStart(() => scheduleOnRN(timer.hold))
    .onUpdate(({ translationY }) => below.set(Math.max(0, translationY)))
    .onEnd(({ translationY }) => {
      if (translationY > CLOSE_BELOW) {
        scheduleOnRN(dismiss);
        return;
      }
      below.set(withSpring(0, { damping: 18, stiffness: 180 }));
      scheduleOnRN(timer.release);
    });

  const moving = useAnimatedStyle(() => ({
    opacity: opacity.value,
    transform: [{ translateY: below.value }],
  }));

  const { color, backgroundColor } = looks(message?.type, colors);
  const bottom = Math.max(insets.bottom + ABOVE_BOTTOM + keyboard, bars && bars + ABOVE_BAR);
  if (!message) return null;
  return (
    <GestureDetector gesture={drag}>
      <Animated.View style={[styles.custom, { bottom }, moving]}>
        <Pressable
          role="alert"
          onPress={message.onPress}
          onPressIn={timer.hold}
          onPressOut={timer.release}
          style={[styles.box, { backgroundColor }]}
        >
          <PrimaryText style={[styles.text, { color }]}>{wording(message.text)}</PrimaryText>
        </Pressable>
      </Animated.View>
    </GestureDetector>
  );
}

const SIMPLE_FADE_MS = 300;
const SIMPLE_REST_MS = 3500;

const simpleColor = (type: string) => ({ success: '#5cb85c', error: '#d9534f' })[type] ?? '#5bc0de';

const simplePlace = {
  top: { top: 20 },
  center: { top: '50%', marginTop: -20 },
  bottom: { bottom: '20%' },
} as const;

function LatestSimpleToast() {
  const toast = useSimpleToast((state) => state.toast);
  if (!toast) return null;
  return <Toast key={toast.count} {...toast} />;
}

/** A plain coloured box that fades in, rests and fades out; `showToast` then removes it. */
function Toast({ message, type, position }: SimpleToast) {
  const [shown, setShown] = useState(false);
  useEffect(() => say(message), [message]);
  useEffect(() => {
    const timers = [
      setTimeout(() => setShown(true), 0),
      setTimeout(() => setShown(false), SIMPLE_REST_MS),
    ];
    return () => timers.forEach(clearTimeout);
  }, []);
  return (
    <Animated.View
      role="alert"
      style={[
        styles.simple,
        animated.fading,
        simplePlace[position],
        { backgroundColor: simpleColor(type), opacity: shown ? 1 : 0 },
      ]}
    >
      <Text style={styles.simpleText}>{message}</Text>
    </Animated.View>
  );
}

const animated = css.create({
  fading: { transitionProperty: 'opacity', transitionDuration: SIMPLE_FADE_MS },
});

const styles = StyleSheet.create({
  area: { ...StyleSheet.absoluteFill, zIndex: 9999, pointerEvents: 'box-none' },
  custom: { position: 'absolute', alignSelf: 'center', maxWidth: '90%' },
  box: {
    minWidth: 42,
    minHeight: 42,
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderRadius: 8,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.2)',
  },
  text: { fontSize: 15, textAlign: 'center' },
  simple: {
    position: 'absolute',
    left: '10%',
    width: '80%',
    padding: 10,
    borderRadius: 8,
    zIndex: 9999,
    pointerEvents: 'none',
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.2)',
  },
  simpleText: { color: '#ffffff', fontSize: 16, textAlign: 'center' },
});
