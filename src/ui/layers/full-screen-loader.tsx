import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';

import { ButtonOpacity } from '../buttons';
import { PrimaryText } from '../text';
import { Layer } from './overlay';

const DOT_MS = 400;
const DOTS = 4;
const PERCENT_MS = 20;
const LINES = ['80%', '60%', '80%', '40%'] as const;

type Props = {
  open: boolean;
  title?: string;
  /** Percentage done; without one, dots tell that the work goes on. */
  progress?: number;
  /** Cancels the job, by a button or by back. Without it the loader stays until the job ends. */
  onCancel?: () => void;
};

/** Covers the screen during a long job, such as the making of a report. */
export function PremiumLoader({ open, ...content }: Props) {
  if (!open) return null;
  return (
    <Layer active onClose={content.onCancel ?? (() => {})}>
      <Content {...content} />
    </Layer>
  );
}

function Content({ title = 'Loading', progress, onCancel }: Omit<Props, 'open'>) {
  const colors = useThemeColors();
  const percentage = useCountUp(progress);
  return (
    <View style={[styles.veil, { backgroundColor: colors.transparent }]}>
      <View style={[styles.card, { backgroundColor: colors.secondaryBackground }]}>
        <View role="progressbar" aria-label={title} aria-valuenow={progress} style={styles.job}>
          <PageBeingWritten />
          <View style={styles.title}>
            <PrimaryText style={[styles.text, { color: colors.titleText }]}>{title}</PrimaryText>
            {progress === undefined ? (
              <Dots />
            ) : (
              <PrimaryText style={styles.text}>{percentage}%</PrimaryText>
            )}
          </View>
        </View>
        {onCancel && <ButtonOpacity label="Cancel" onPress={onCancel} />}
      </View>
    </View>
  );
}

/** Counts up to a percentage, one by one. */
function useCountUp(target = 0) {
  const [count, setCount] = useState(target);
  useEffect(() => {
    if (count >= target) return;
    const timer = setTimeout(() => setCount(count + 1), PERCENT_MS);
    return () => clearTimeout(timer);
  }, [count, target]);
  return count;
}

const PageBeingWritten = () => {
  const { secondaryView, buttonBackground } = useThemeColors();
  return (
    <View style={[styles.page, { backgroundColor: secondaryView }]}>
      {LINES.map((width, line) => (
        <Animated.View
          key={line}
          style={[
            styles.line,
            animated.written,
            { width, backgroundColor: buttonBackground, animationDelay: line * 250 },
          ]}
        />
      ))}
    </View>
  );
};

/** A CSS animation, because the job blocks the JavaScript thread. */
const Dots = () => (
  <View style={styles.dots}>
    {Array.from({ length: DOTS }, (_, dot) => (
      <Animated.View key={dot} style={[animated.dot, { animationName: appearing(dot) }]}>
        <PrimaryText style={styles.text}>.</PrimaryText>
      </Animated.View>
    ))}
  </View>
);

const appearing = (dot: number) => {
  const start = ((dot + 1) * 100) / (DOTS + 1);
  return {
    from: { opacity: 0 },
    [`${start - 0.1}%`]: { opacity: 0 },
    [`${start}%`]: { opacity: 1 },
    to: { opacity: 1 },
  };
};

const writing = {
  from: { transform: [{ scaleX: 0 }] },
  '40%': { transform: [{ scaleX: 1 }] },
  '80%': { transform: [{ scaleX: 1 }], opacity: 1 },
  to: { transform: [{ scaleX: 1 }], opacity: 0 },
};

const animated = css.create({
  written: {
    animationName: writing,
    animationDuration: 2000,
    animationIterationCount: 'infinite',
    animationFillMode: 'backwards',
  },
  dot: {
    animationDuration: DOT_MS * (DOTS + 1),
    animationIterationCount: 'infinite',
    animationTimingFunction: 'linear',
  },
});

const styles = StyleSheet.create({
  veil: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  card: { minWidth: 220, borderRadius: 16, padding: 32, gap: 12 },
  job: { alignItems: 'center', gap: 24 },
  page: { width: 96, height: 120, borderRadius: 8, padding: 14, gap: 14 },
  line: { height: 8, borderRadius: 4, transformOrigin: 'left' },
  title: { flexDirection: 'row', gap: 8 },
  text: { fontFamily: 'Manrope-SemiBold', fontSize: 20 },
  dots: { width: 40, flexDirection: 'row' },
});
