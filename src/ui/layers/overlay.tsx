import {
  Component,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useState,
  type ReactNode,
} from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { create } from 'zustand';

import { reportFailure } from '@/api/failures';
import { navigationRef } from '@/common/navigation';
import { dismissToast } from '@/common/toast';
import { LayerIsOpen, useBackHandler } from '@/common/use-back-handler';
import { useIsScreenFocused } from '@/common/use-is-screen-focused';
import { inert } from '@/platform/inert';

import { LayerId } from '../keyboard';
import { shieldTouch, TouchShield } from '../shield';
import { InScreen, useScreenContexts } from './screen-contexts';

type Entry = {
  id: string;
  active: boolean;
  hidden: boolean;
  content: ReactNode;
  onClose: () => void;
};

const useLayers = create<{ layers: Entry[] }>(() => ({ layers: [] }));

/** True while a layer lies over the screens, which are out of reach then. */
export const useCovered = () => useLayers(({ layers }) => layers.some(({ active }) => active));

/**
 * Call it before navigating from outside the app, as a push message does: an open layer belongs to
 * the screen below it.
 */
export const closeLayers = () =>
  [...useLayers.getState().layers]
    .reverse()
    .filter(({ active }) => active)
    .forEach(({ onClose }) => onClose());

const withoutLayer = (layers: Entry[], id: string) => layers.filter((layer) => layer.id !== id);

/** A layer keeps its place while it is open; one that opens goes on top. */
function putLayer(entry: Entry) {
  useLayers.setState(({ layers }) => {
    const known = layers.find(({ id }) => id === entry.id);
    const opens = entry.active && !known?.active;
    return {
      layers:
        known && !opens
          ? layers.map((layer) => (layer === known ? entry : layer))
          : [...withoutLayer(layers, entry.id), entry],
    };
  });
}

type LayerProps = {
  children: ReactNode;
  /** False during the exit animation. */
  active: boolean;
  /** A field in the layer takes over the typing from one below, so the keyboard stays open. */
  takesTyping?: boolean;
  /** Called by back, Escape and a render error in the body. */
  onClose: () => void;
};

/**
 * A portal: renders its children in `OverlayHost`, above every screen, while its own screen has the
 * focus.
 */
export function Layer(props: LayerProps) {
  const { children, takesTyping = false, onClose } = props;
  const inFront = useIsScreenFocused();
  const active = props.active && inFront;
  const contexts = useScreenContexts();
  const id = useId();
  useBackHandler(active, onClose, { layer: true });
  useLayoutEffect(() => {
    // The keyboard would cover it.
    if (active && !takesTyping) Keyboard.dismiss();
  }, [active, takesTyping]);
  useLayoutEffect(() => {
    // A toast would lie over it.
    if (active) dismissToast();
  }, [active]);
  const content = (
    <InScreen key={useOpenings(props.active)} contexts={contexts}>
      {children}
    </InScreen>
  );
  useLayoutEffect(() => putLayer({ id, active, hidden: !inFront, content, onClose }));
  useLayoutEffect(
    () => () => useLayers.setState(({ layers }) => ({ layers: withoutLayer(layers, id) })),
    [id],
  );
  return null;
}

/** Counts openings: as a key it remounts the body each time, even during the exit animation. */
function useOpenings(open: boolean) {
  const [last, setLast] = useState({ open, count: 0 });
  if (last.open !== open) setLast({ open, count: open ? last.count + 1 : last.count });
  return last.count;
}

/** An error boundary for each layer: a render error closes that layer, not the app. */
class LayerBoundary extends Component<Entry> {
  state = { failed: false };

  static getDerivedStateFromError = () => ({ failed: true });

  componentDidCatch(error: unknown) {
    console.error(error);
    reportFailure(null);
    this.props.onClose();
  }

  render() {
    return this.state.failed ? null : this.props.content;
  }
}

/** Mounted once, inside the navigation container and after the navigators. */
export function OverlayHost() {
  const layers = useLayers((state) => state.layers);
  const top = layers.reduce((last, { active }, index) => (active ? index : last), -1);
  const topId = layers[top]?.id;
  useLayoutEffect(shieldTouch, [topId]);
  // Fires after each navigation, and when the side menu opens or closes.
  useEffect(() => navigationRef.addListener('state', shieldTouch), []);
  return (
    <>
      {layers.map((layer, index) => (
        <LayerFrame key={layer.id} layer={layer} covered={index < top} />
      ))}
      <TouchShield />
    </>
  );
}

function LayerFrame({ layer, covered }: { layer: Entry; covered: boolean }) {
  return (
    <View
      {...inert(covered || !layer.active)}
      // VoiceOver sends its two-finger Z to the focused element first, then to those around it.
      onAccessibilityEscape={layer.onClose}
      style={[styles.layer, !layer.active && styles.closing, layer.hidden && styles.hidden]}
    >
      <LayerIsOpen value={layer.active}>
        <LayerId value={layer.id}>
          <LayerBoundary {...layer} />
        </LayerId>
      </LayerIsOpen>
    </View>
  );
}

/**
 * Keeps a closing layer mounted until its exit animation has ended. Its animations follow `shown`;
 * `onClosed` runs at the end, whatever closed it.
 */
export function usePresence(open: boolean, exitMs: number, onClosed?: () => void) {
  const [present, setPresent] = useState(open);
  const [shown, setShown] = useState(false);
  if (open && !present) setPresent(true);
  if (!open && shown) setShown(false);

  useEffect(() => {
    if (!open) return;
    const frame = requestAnimationFrame(() => setShown(true));
    return () => cancelAnimationFrame(frame);
  }, [open]);

  const leave = useEffectEvent(() => {
    setPresent(false);
    onClosed?.();
  });
  const leaving = present && !open;
  useEffect(() => {
    if (!leaving) return;
    const timer = setTimeout(leave, exitMs);
    return () => clearTimeout(timer);
  }, [leaving, exitMs]);

  return { present, shown };
}

const styles = StyleSheet.create({
  // Only in a style sheet: `react-native-web` ignores an inline "box-none", and the layer would
  // swallow every click.
  layer: {
    ...StyleSheet.absoluteFill,
    pointerEvents: 'box-none',
  },
  // While the backdrop still fades out, taps already reach the screen below.
  closing: { pointerEvents: 'none' },
  hidden: { display: 'none' },
});
