import {
  createContext,
  useContext,
  useImperativeHandle,
  useRef,
  useState,
  type ReactNode,
  type Ref,
} from 'react';
import {
  Keyboard,
  Platform,
  ScrollView,
  StyleSheet,
  TextInput,
  View,
  type ScrollViewProps,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { create } from 'zustand';

/**
 * The `keyboardDismissMode` of lists and pages. In browsers any scrolling counts as a drag, and a
 * field would lose the focus while the user types.
 */
export const dismissOnDrag = Platform.OS === 'web' ? 'none' : 'on-drag';

/** The id of the surrounding layer; empty on a screen. */
export const LayerId = createContext('');

/** With less than this above the keyboard, buttons that stay in view leave no room for the field. */
const ROOM_FOR_BUTTONS = 450;

/**
 * The keyboard's height, and the layer whose field has the focus (`place`): only this layer makes
 * room, the one below stays as it is. Browsers send no keyboard events, and resize by themselves.
 */
const useKeyboard = create(() => ({ height: 0, top: Infinity, place: '', tight: false }));

const [up, down] =
  Platform.OS === 'ios'
    ? (['keyboardWillShow', 'keyboardWillHide'] as const)
    : (['keyboardDidShow', 'keyboardDidHide'] as const);
Keyboard.addListener(up, ({ endCoordinates: { height, screenY: top } }) =>
  useKeyboard.setState({ height, top, tight: top < ROOM_FOR_BUTTONS }),
);
Keyboard.addListener(down, () => useKeyboard.setState({ height: 0, top: Infinity }));
// iPhones send this later than `down`, so a double tap can't hit the buttons that come back.
Keyboard.addListener('keyboardDidHide', () => useKeyboard.setState({ tight: false }));

/** A field calls the returned function when it gets the focus. */
export function useClaimKeyboard() {
  const place = useContext(LayerId);
  return () => useKeyboard.setState({ place });
}

export const useKeyboardHeight = () => useKeyboard(({ height }) => height);

/** The height at the screen's foot that the system's bar or the keyboard of this layer covers. */
export function useCoveredBottom() {
  const { bottom } = useSafeAreaInsets();
  const here = useContext(LayerId);
  const keyboard = useKeyboard(({ height, place }) => (place === here ? height : 0));
  // On Android the keyboard's height doesn't include the navigation bar.
  return Platform.OS === 'ios' ? Math.max(bottom, keyboard) : bottom + keyboard;
}

/**
 * True when this layer's keyboard leaves too little room for buttons that stay in view. Only the
 * keyboard decides: measured room would change with the result, and the layout would flicker.
 */
export function useTightRoom() {
  const here = useContext(LayerId);
  return useKeyboard(({ tight, place }) => tight && place === here);
}

/**
 * Keeps its content above the keyboard, wherever on the screen the content is, but only for a field
 * in the same layer.
 */
export function AboveKeyboard({ children }: { children: ReactNode }) {
  const frame = useRef<View>(null);
  const [bottom, setBottom] = useState(0);
  const here = useContext(LayerId);
  const top = useKeyboard((keyboard) => (keyboard.place === here ? keyboard.top : Infinity));
  return (
    <View
      ref={frame}
      style={[styles.fill, { paddingBottom: Math.max(0, bottom - top) }]}
      onLayout={() =>
        frame.current?.measureInWindow((_left, from, _width, height) => setBottom(from + height))
      }
    >
      {children}
    </View>
  );
}

/** Room for a field's message, and for the fade above a form's buttons. */
const BELOW_FIELD = 44;

type KeyboardAwareScrollViewProps = ScrollViewProps & {
  /** Keeps the focused field in view while it grows with its text. */
  followsField?: boolean;
  ref?: Ref<ScrollView>;
};

/**
 * A `ScrollView` that brings the focused field into view once the keyboard is open. By default
 * Android shows it at the very edge (`ScrollView.onSizeChanged`), and iPhones don't at all. On
 * iPhones `automaticallyAdjustKeyboardInsets` would make room a second time, and also scroll pages
 * without the field (`_keyboardWillChangeFrame` in `RCTScrollViewComponentView`).
 */
export function KeyboardAwareScrollView({
  ref,
  followsField,
  ...props
}: KeyboardAwareScrollViewProps) {
  const { onScroll, onLayout, onFocus, onContentSizeChange, ...rest } = props;
  const scroll = useRef<ScrollView>(null);
  const content = useRef<View>(null!);
  const seen = useRef({ from: 0, height: 0 });
  useImperativeHandle(ref, () => scroll.current!, []);

  function showField(isGrowing = false) {
    // Browsers have no `currentlyFocusedInput`, but the height is always 0 there.
    const field = useKeyboard.getState().height && TextInput.State.currentlyFocusedInput();
    if (!field || !content.current) return;
    const { from, height: room } = seen.current;
    field.measureLayout(content.current, (_left, top, _width, height) => {
      const least = top + height + BELOW_FIELD - room;
      // If a growing field is higher than the room, show its last line, where the user types.
      if (least > from) scroll.current?.scrollTo({ y: isGrowing ? least : Math.min(top, least) });
    });
  }

  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      {...rest}
      ref={scroll}
      innerViewRef={content}
      onScroll={(event) => {
        seen.current.from = event.nativeEvent.contentOffset.y;
        onScroll?.(event);
      }}
      onLayout={(event) => {
        seen.current.height = event.nativeEvent.layout.height;
        showField();
        onLayout?.(event);
      }}
      onContentSizeChange={(width, height) => {
        if (followsField) showField(true);
        onContentSizeChange?.(width, height);
      }}
      // The focus moves to another field while the keyboard stays open.
      onFocus={(event) => {
        showField();
        onFocus?.(event);
      }}
    />
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
