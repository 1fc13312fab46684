import { StyleSheet, View } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { FadeOverlay } from '../fade-overlay';
import { Pressable } from '../pressable';
import { PrimaryText } from '../text';

type StepProps = {
  /** Counted from 0. */
  currentStep: number;
  totalSteps: number;
  /** Called when a bar is pressed. The form decides whether its checks let the user go there. */
  onPressStep: (step: number) => void;
};

/** One bar for each step of a form: done, current, ahead. */
export function StepIndicator({ currentStep, totalSteps, onPressStep }: StepProps) {
  const colors = useThemeColors();
  const colorOf = (step: number) => {
    if (step === currentStep) return colors.titleText;
    return step < currentStep ? colors.secondaryText : colors.borderColor;
  };
  const nameOf = (step: number) => `Step ${step + 1} of ${totalSteps}`;
  return (
    <View style={styles.steps}>
      <View aria-live="polite" style={styles.unseen}>
        <PrimaryText>{nameOf(currentStep)}</PrimaryText>
      </View>
      {Array.from({ length: totalSteps }, (_, step) => (
        <Pressable
          key={step}
          role="button"
          aria-label={nameOf(step)}
          aria-current={step === currentStep ? 'step' : undefined}
          onPress={() => onPressStep(step)}
          style={styles.touch}
        >
          <View style={[styles.bar, { backgroundColor: colorOf(step) }]} />
        </Pressable>
      ))}
      <FadeOverlay below />
    </View>
  );
}

const styles = StyleSheet.create({
  // Above the page, which scrolls under its fade.
  steps: { flexDirection: 'row', justifyContent: 'center', zIndex: 1 },
  // Screen readers pass over what has no size, or is transparent.
  unseen: { position: 'absolute', width: 1, height: 1, overflow: 'hidden' },
  touch: { height: 44, justifyContent: 'center', paddingHorizontal: 6 },
  bar: { width: 48, height: 4, borderRadius: 2 },
});
