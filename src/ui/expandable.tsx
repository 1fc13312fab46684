import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';

import { Icon } from './icons/icon';
import { usePresence } from './layers/overlay';
import { Pressable, TouchOnly } from './pressable';
import { PrimaryText } from './text';

const MOVE_MS = 300;

type Props = {
  title: string;
  /** Lines under the title, such as an e-mail address. */
  subtitles?: readonly string[];
  /** Always in view under the title, such as totals. */
  summary?: ReactNode;
  /** A button beside the title, such as "Edit". */
  action?: ReactNode;
  startsOpen?: boolean;
  /** Controlled by the caller, with `onToggle`, for example to keep only one block open. */
  open?: boolean;
  onToggle?: () => void;
  /** False for a block with so little content that it always stays open. */
  collapsible?: boolean;
  children: ReactNode;
};

/**
 * A bordered block that opens and closes at a tap on its head. In a list, give it the row's key:
 * otherwise a recycled cell keeps the open state of another row.
 */
export function Expandable(props: Props) {
  const { title, subtitles = [], summary, action, startsOpen = false, collapsible = true } = props;
  const [ownOpen, setOwnOpen] = useState(startsOpen);
  const { open = ownOpen, onToggle, children } = props;
  const { borderColor, secondaryView, titleText } = useThemeColors();
  const isOpen = open || !collapsible;
  const toggle = onToggle ?? (() => setOwnOpen(!ownOpen));
  return (
    <View style={[styles.box, { borderColor }]}>
      <View style={[styles.bar, { backgroundColor: secondaryView }]}>
        <Pressable
          role={collapsible ? 'button' : undefined}
          aria-label={[title, ...subtitles].join(', ')}
          aria-expanded={collapsible ? isOpen : undefined}
          disabled={!collapsible}
          onPress={toggle}
          style={styles.head}
        >
          <View style={styles.texts}>
            <PrimaryText style={[styles.title, { color: titleText }]}>{title}</PrimaryText>
            {subtitles.map((text, line) => (
              <PrimaryText key={line}>{text}</PrimaryText>
            ))}
          </View>
          {collapsible && (
            <Animated.View style={[animated.arrow, isOpen && animated.arrowUp]}>
              <Icon name="keyboard-arrow-down" type="MaterialIcons" size={24} color={titleText} />
            </Animated.View>
          )}
        </Pressable>
        {action}
      </View>
      {summary && (
        <TouchOnly
          disabled={!collapsible}
          onPress={toggle}
          style={[styles.summary, { borderColor }]}
        >
          {summary}
        </TouchOnly>
      )}
      {collapsible ? <Drawn open={isOpen}>{children}</Drawn> : children}
    </View>
  );
}

/**
 * Animates its height, which uncovers the content from the top. A block that starts open isn't
 * animated at first.
 */
function Drawn({ open, children }: { open: boolean; children: ReactNode }) {
  const { present } = usePresence(open, MOVE_MS);
  const [height, setHeight] = useState(open ? undefined : 0);
  return (
    <Animated.View style={[styles.clip, animated.drawn, { height: open ? height : 0 }]}>
      {present && (
        <View
          onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
          style={height !== undefined && styles.measured}
        >
          {children}
        </View>
      )}
    </Animated.View>
  );
}

const animated = css.create({
  arrow: {
    transform: [{ rotate: '0deg' }],
    transitionProperty: 'transform',
    transitionDuration: MOVE_MS,
  },
  arrowUp: { transform: [{ rotate: '180deg' }] },
  drawn: { transitionProperty: 'height', transitionDuration: MOVE_MS },
});

const styles = StyleSheet.create({
  box: { borderWidth: 1, borderRadius: 8, overflow: 'hidden' },
  bar: { flexDirection: 'row', alignItems: 'center' },
  head: {
    flex: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  texts: { flex: 1, gap: 2 },
  title: { fontFamily: 'Manrope-SemiBold' },
  summary: { borderBottomWidth: 1 },
  clip: { overflow: 'hidden' },
  measured: { position: 'absolute', top: 0, left: 0, right: 0 },
});
