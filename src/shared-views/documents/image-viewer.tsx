import { StatusBar } from 'expo-status-bar';
import { useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { useThemeColors } from '@/common/theme';
import { Layer } from '@/ui/layers/overlay';
import { Loader } from '@/ui/loader';
import { Pressable } from '@/ui/pressable';
import { PrimaryText } from '@/ui/text';

const ZOOM_MS = 160;
const FADE_MS = 150;

/** Above this the picture counts as zoomed: a drag moves it and never closes the viewer. */
const ZOOMED = 1.05;

/** A drag that ends farther away or faster than this closes the viewer. */
const THROW_DISTANCE = 40;
const THROW_SPEED = 850;

type Props = {
  uri: string;
  /** What the picture shows, for screen readers. */
  title: string;
  /** False where a tap on the picture does nothing. */
  zoomable?: boolean;
};

/** A picture in a form. A tap opens it over the whole screen. */
export function ImagePickerWithPortalViewer({ uri, title, zoomable = true }: Props) {
  const { secondaryBackground } = useThemeColors();
  const [open, setOpen] = useState(false);
  const colors = { backgroundColor: secondaryBackground, borderColor: secondaryBackground };
  return (
    <>
      <Pressable
        role={zoomable ? 'button' : 'img'}
        aria-label={zoomable ? `View ${title}` : title}
        disabled={!zoomable || !uri}
        onPress={() => setOpen(true)}
        style={[styles.thumbnail, colors]}
      >
        <Image source={{ uri }} resizeMode="contain" style={styles.fill} />
      </Pressable>
      {open && <Viewer uri={uri} title={title} onClosed={() => setOpen(false)} />}
    </>
  );
}

type ViewerProps = { uri: string; title: string; onClosed: () => void };

function Viewer({ uri, title, onClosed }: ViewerProps) {
  const { sameBlack } = useThemeColors();
  const { height } = useWindowDimensions();
  const [loading, setLoading] = useState(true);
  const [closing, setClosing] = useState(false);
  const scale = useSharedValue(1);
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  const opacity = useSharedValue(1);
  const pinching = useSharedValue(false);

  /** Animates the picture to the given point while it fades out. */
  function close(toX: number, toY: number) {
    if (closing) return;
    setClosing(true);
    x.set(withSpring(toX));
    y.set(withSpring(toY));
    opacity.set(
      withTiming(0, { duration: FADE_MS }, (finished) => {
        if (finished) scheduleOnRN(onClosed);
      }),
    );
  }
  const sinkAway = () => close(0, height);

  const pinch = Gesture.Pinch()
    .onStart(() => {
      pinching.set(true);
    })
    .onUpdate((event) => {
      scale.set(Math.min(Math.max(event.scale, 0.8), 4));
    })
    .onEnd(() => {
      pinching.set(false);
      if (scale.get() < 1) scale.set(withSpring(1, { damping: 12, stiffness: 100, mass: 1 }));
    });

  const doubleTap = Gesture.Tap()
    .numberOfTaps(2)
    .onEnd(() => {
      const zoomed = scale.get() > ZOOMED;
      scale.set(withTiming(zoomed ? 1 : 2, { duration: ZOOM_MS }));
      if (!zoomed) return;
      x.set(withSpring(0));
      y.set(withSpring(0));
    });

  const drag = Gesture.Pan()
    .onUpdate(({ translationX, translationY }) => {
      x.set(translationX);
      y.set(translationY);
      const distance = Math.hypot(translationX, translationY);
      const held = scale.get() > ZOOMED || pinching.get();
      opacity.set(1 - (held ? Math.min(distance / 2000, 0.12) : Math.min(distance / 400, 0.85)));
    })
    .onEnd(({ translationX, translationY, velocityX, velocityY }) => {
      const held = scale.get() > ZOOMED || pinching.get();
      const thrown =
        Math.hypot(translationX, translationY) > THROW_DISTANCE ||
        Math.hypot(velocityX, velocityY) > THROW_SPEED;
      if (thrown && !held) {
        const sideways = Math.abs(translationX) >= Math.abs(translationY);
        scheduleOnRN(
          close,
          translationX + (sideways ? 0.3 * velocityX : 0),
          translationY + (sideways ? 0 : 0.3 * velocityY),
        );
        return;
      }
      x.set(withSpring(0));
      y.set(withSpring(0));
      opacity.set(withSpring(1));
    });

  const viewerStyle = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  const pictureStyle = useAnimatedStyle(() => ({
    transform: [{ translateX: x.get() }, { translateY: y.get() }, { scale: scale.get() }],
  }));

  return (
    <Layer active onClose={sinkAway}>
      <Animated.View
        role="dialog"
        aria-modal
        aria-label={title}
        style={[
          styles.fill,
          closing && styles.untouchable,
          { backgroundColor: sameBlack },
          viewerStyle,
        ]}
      >
        <StatusBar style="light" />
        <GestureDetector gesture={Gesture.Simultaneous(pinch, drag, doubleTap)}>
          <Animated.View style={[styles.fill, pictureStyle]}>
            <Image
              source={{ uri }}
              alt={title}
              resizeMode="contain"
              onLoadEnd={() => setLoading(false)}
              style={styles.fill}
            />
          </Animated.View>
        </GestureDetector>
        {loading && (
          <View style={[styles.loading, styles.untouchable]}>
            <Loader size={40} color={WHITE} />
          </View>
        )}
        <Pressable role="button" aria-label="Close" onPress={sinkAway} style={styles.close}>
          <PrimaryText aria-hidden style={styles.cross}>
            ✕
          </PrimaryText>
        </Pressable>
      </Animated.View>
    </Layer>
  );
}

// The viewer is black in both colour schemes.
const WHITE = '#FFFFFF';

const styles = StyleSheet.create({
  thumbnail: { width: '100%', height: 240, borderRadius: 8, borderWidth: 1, overflow: 'hidden' },
  fill: { flex: 1 },
  untouchable: { pointerEvents: 'none' },
  loading: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
  },
  close: {
    position: 'absolute',
    top: 50,
    right: 20,
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.2)',
  },
  cross: { color: WHITE, fontSize: 20 },
});
