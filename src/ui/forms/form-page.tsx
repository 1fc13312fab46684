import { useEffect, useRef, useState, type ReactNode, type SetStateAction } from 'react';
import { Platform, StyleSheet, View, type ScrollView, type TextInput } from 'react-native';

import { announce } from '@/platform/announce';
import { inert } from '@/platform/inert';

import { AboveKeyboard, KeyboardAwareScrollView } from '../keyboard';
import { useSheetHeight } from '../layers/sheet';
import { PageMessages } from './field';
import { BlockSubmit } from './use-block-submit';
import { PageFields } from './use-return-key';

/** Room for the field above its message. */
const ABOVE_MESSAGE = 140;

const topOf = (message: View, page: View) =>
  new Promise<number>((resolve) =>
    message.measureLayout(
      page,
      (_left, top) => resolve(top),
      () => resolve(Infinity),
    ),
  );

type Props = {
  /** The number of refused submits: each one scrolls to the first message. */
  refusals?: number;
  /** Announces that message to screen readers on phones, if no toast gives the reason. */
  announces?: boolean;
  /** Its fields take no changes. */
  locked?: boolean;
  /** Updates the number of look-ups that the form waits for. */
  onBlock?: (blocks: SetStateAction<number>) => void;
  children: ReactNode;
};

/** The scrolling page of a form. The focused field stays above the keyboard. */
export function FormPage(props: Props) {
  const { refusals = 0, announces = false, locked = false, onBlock = noBlock, children } = props;
  // A sheet itself makes room for the keyboard.
  const Frame = useSheetHeight() ? Fill : AboveKeyboard;
  const scroll = useRef<ScrollView>(null);
  const page = useRef<View>(null);
  const [messages] = useState(() => new Map<View, string>());
  const [fields] = useState(() => new Set<TextInput>());

  useEffect(() => {
    if (!refusals) return;
    // Not at once: the content of a layer, and so the messages in it, render one render later.
    const frame = requestAnimationFrame(() => {
      const root = page.current;
      if (!root || !messages.size) return;
      const texts = [...messages.values()];
      Promise.all([...messages.keys()].map((message) => topOf(message, root))).then((tops) => {
        const first = Math.min(...tops);
        scroll.current?.scrollTo({ y: Math.max(0, first - ABOVE_MESSAGE) });
        if (announces) announce(texts[tops.indexOf(first)]);
      });
    });
    return () => cancelAnimationFrame(frame);
  }, [refusals, announces, messages]);

  return (
    <Frame>
      <KeyboardAwareScrollView
        ref={scroll}
        // Without the scroll bar, mouse users wouldn't see that the form goes on.
        showsVerticalScrollIndicator={Platform.OS === 'web'}
        contentContainerStyle={styles.grow}
      >
        <View {...inert(locked)} style={[styles.grow, locked && styles.locked]}>
          <View ref={page} collapsable={false} style={styles.page}>
            <PageMessages value={messages}>
              <PageFields value={fields}>
                <BlockSubmit value={onBlock}>{children}</BlockSubmit>
              </PageFields>
            </PageMessages>
          </View>
        </View>
      </KeyboardAwareScrollView>
    </Frame>
  );
}

const noBlock = () => {};

const Fill = ({ children }: { children: ReactNode }) => <View style={styles.fill}>{children}</View>;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  grow: { flexGrow: 1 },
  page: { flexGrow: 1, padding: 20, paddingBottom: 60, gap: 20 },
  locked: { pointerEvents: 'none' },
});
