import { LinearGradient } from 'expo-linear-gradient';
import { Pressable, StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { useSheetHeight } from '../layers/sheet';
import { touchArea } from '../touch-area';

type StepProps = {
  /** Counted from 0. */
  currentStep: number;
  totalSteps: number;
  /** A pressed bar; the form decides whether its checks let the user go there. */
  onPressStep: (step: number) => void;
};

/** One bar for each step of a form: done, current, ahead. */
export function StepIndicator({ currentStep, totalSteps, onPressStep }: StepProps) {
  const colors = useThemeColors();
  const colorOf = (step: number) => {
    if (step === currentStep) return colors.titleText;
    return step < currentStep ? colors.secondaryText : colors.borderColor;
  };
  return (
    <View style={styles.steps}>
      {Array.from({ length: totalSteps }, (_, step) => (
        <Pressable
          key={step}
          role="button"
          aria-label={`Step ${step + 1} of ${totalSteps}`}
          aria-current={step === currentStep ? 'step' : undefined}
          onPress={() => onPressStep(step)}
          style={styles.touch}
        >
          <View style={[styles.bar, { backgroundColor: colorOf(step) }]} />
        </Pressable>
      ))}
    </View>
  );
}

/** Softens what scrolls under a form's button bar. Stands at the top of the bar. */
export function FadeOverlay() {
  const { primaryBackground, secondaryBackground } = useThemeColors();
  const ground = useSheetHeight() ? secondaryBackground : primaryBackground;
  return (
    <LinearGradient colors={[`${ground}00`, ground]} style={[styles.fade, styles.untouchable]} />
  );
}

const styles = StyleSheet.create({
  // Above the page, over whose edge the bars can be pressed.
  steps: { flexDirection: 'row', justifyContent: 'center', paddingVertical: 10, zIndex: 1 },
  touch: { ...touchArea(4), paddingHorizontal: 6 },
  bar: { width: 48, height: 4, borderRadius: 2 },
  fade: { position: 'absolute', left: 0, right: 0, top: -40, height: 40 },
  untouchable: { pointerEvents: 'none' },
});
