import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';

import { Pressable } from '../pressable';
import { PrimaryText } from '../text';

type Props = {
  labels: readonly [left: string, right: string];
  /** The chosen label; any value but the left label selects the right one. */
  value: string | undefined;
  /** Gets the pressed label, also when it is the chosen one. */
  onToggle: (label: string) => void;
};

/** Two views or answers side by side; a highlight slides to the chosen one. */
export function SegmentedTextToggle({ labels, value, onToggle }: Props) {
  const colors = useThemeColors();
  const [[left, right], setWidths] = useState<number[]>([0, 0]);
  const isLeft = value === labels[0];
  const place = { left: isLeft ? 0 : left, width: isLeft ? left : right };
  return (
    <View role="radiogroup" style={[styles.row, { backgroundColor: colors.secondaryView }]}>
      {left > 0 && right > 0 && (
        <Animated.View
          style={[
            styles.highlight,
            animated.sliding,
            place,
            { backgroundColor: colors.buttonBackground },
          ]}
        />
      )}
      {labels.map((label, index) => {
        const chosen = isLeft === (index === 0);
        return (
          <Pressable
            key={label}
            role="radio"
            aria-checked={chosen}
            aria-label={label}
            onPress={() => onToggle(label)}
            onLayout={({ nativeEvent }) =>
              setWidths((widths) =>
                widths.map((width, at) => (at === index ? nativeEvent.layout.width : width)),
              )
            }
            style={styles.label}
          >
            <PrimaryText style={chosen && [styles.chosen, { color: colors.primaryBackground }]}>
              {label}
            </PrimaryText>
          </Pressable>
        );
      })}
    </View>
  );
}

const animated = css.create({
  sliding: { transitionProperty: ['left', 'width'], transitionDuration: 200 },
});

const styles = StyleSheet.create({
  row: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    minHeight: 44,
    borderRadius: 8,
    overflow: 'hidden',
  },
  highlight: { position: 'absolute', top: 0, bottom: 0, borderRadius: 8, pointerEvents: 'none' },
  label: { flexShrink: 1, paddingHorizontal: 12, paddingVertical: 8, justifyContent: 'center' },
  chosen: { fontFamily: 'Manrope-SemiBold' },
});
