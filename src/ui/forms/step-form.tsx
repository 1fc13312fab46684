import { useIsFocused } from '@react-navigation/native';
import {
  createContext,
  useContext,
  useEffect,
  useRef,
  useState,
  type ComponentType,
  type SetStateAction,
} from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import type { Form } from '@/common/form';
import type { Rule } from '@/common/rules';
import { toastRef } from '@/common/toast';
import { useBackHandler } from '@/common/use-back-handler';
import { useSettled } from '@/common/use-settled';

import { PrimaryButton } from '../buttons';
import { PrimaryText } from '../text';
import { FormPage } from './form-page';
import { FadeOverlay, StepIndicator } from './steps';

export type StepProps<Data extends object> = { form: Form<Data> };

export type Step<Data extends object> = {
  title: string;
  /** Draws the step's fields. What it holds besides the form is gone when another step opens. */
  Fields: ComponentType<StepProps<Data>>;
  /** What must hold before a later step opens. */
  rules: readonly Rule<Data>[];
};

type Props<Data extends object> = {
  form: Form<Data>;
  steps: readonly Step<Data>[];
  /** The open step, counted from 0. */
  step: number;
  onStep: (step: number) => void;
  onSubmit: (data: Data) => void;
  /** "Quit", and back on the first step. */
  onLeave: () => void;
  /** While the form is being sent. */
  busy: boolean;
};

/**
 * A form in steps. The way forward leads through the rules of each step; the first step that breaks
 * one opens, with its first message in view. The way back is free.
 */
export function StepForm<Data extends object>(props: Props<Data>) {
  const { form, steps, step, onStep, onSubmit, onLeave, busy } = props;
  const { title, Fields } = steps[step];
  // The buttons read the form when they are pressed: typing doesn't draw them again.
  const latest = useRef(form);
  useEffect(() => {
    latest.current = form;
  });
  const isLast = step === steps.length - 1;
  const [refusals, setRefusals] = useState(0);
  const [holds, setHolds] = useState(0);
  const waiting = busy || holds > 0;
  const slide = useSlide(step);
  // The second tap on "Previous" must not be one on "Quit".
  const settled = useSettled(step, step);

  function goBack() {
    if (step === 0) onLeave();
    else onStep(step - 1);
  }
  useBackHandler(useIsFocused(), () => {
    if (settled) goBack();
  });

  /** Whether all is right from one step up to another; if not, the first wrong step opens. */
  function passes(from: number, to: number) {
    const wrong = steps.findIndex(
      ({ rules }, index) => index >= from && index < to && !latest.current.check(rules),
    );
    if (wrong < 0) return true;
    setRefusals((count) => count + 1);
    onStep(wrong);
    return false;
  }

  function jump(to: number) {
    if (to <= step || (!waiting && passes(step, to))) onStep(to);
  }

  function goOn() {
    if (!passes(isLast ? 0 : step, step + 1)) {
      const text = 'Please fill the required fields';
      toastRef.current?.show({ type: 'error', text, duration: 2000 });
    } else if (isLast) {
      Keyboard.dismiss();
      onSubmit(latest.current.state.data);
    } else onStep(step + 1);
  }

  return (
    <FormContext value={form}>
      <View style={styles.form}>
        <StepIndicator currentStep={step} totalSteps={steps.length} onPressStep={jump} />
        <Animated.View key={step} style={[styles.page, slide]}>
          {/* What is typed while the form is on its way would be neither sent nor kept. */}
          <FormPage refusals={refusals} locked={busy}>
            <PrimaryText role="heading" aria-level={2} style={styles.title}>
              {title}
            </PrimaryText>
            <Holds value={setHolds}>
              <OpenStep Fields={Fields} />
            </Holds>
          </FormPage>
        </Animated.View>
        <View collapsable={false} style={[styles.buttons, !settled && styles.atRest]}>
          <FadeOverlay />
          <PrimaryButton
            outlined
            title={step === 0 ? 'Quit' : 'Previous'}
            onPress={goBack}
            style={styles.button}
          />
          <PrimaryButton
            title={isLast ? 'Submit' : 'Next'}
            busy={waiting}
            disabled={waiting}
            onPress={goOn}
            style={styles.button}
          />
        </View>
      </View>
    </FormContext>
  );
}

/** Around it nothing draws again when a field changes. */
const FormContext = createContext<unknown>(null);

function OpenStep<Data extends object>({ Fields }: Pick<Step<Data>, 'Fields'>) {
  return <Fields form={useContext(FormContext) as Form<Data>} />;
}

const Holds = createContext<(change: SetStateAction<number>) => void>(() => {});

/** Keeps the way forward closed while an answer is awaited that fills fields of the open step. */
export function useHoldStep(waiting: boolean) {
  const setHolds = useContext(Holds);
  useEffect(() => {
    if (!waiting) return;
    setHolds((count) => count + 1);
    return () => setHolds((count) => count - 1);
  }, [waiting, setHolds]);
}

/** A later step comes in from the right, an earlier one from the left; the first one stands. */
function useSlide(step: number) {
  const [shown, setShown] = useState({ step, slide: animated.standing });
  if (shown.step !== step) {
    setShown({ step, slide: step > shown.step ? animated.fromRight : animated.fromLeft });
  }
  return shown.slide;
}

const SLIDE_MS = 250;

const from = (translateX: `${number}%`) => ({
  animationName: { from: { transform: [{ translateX }] } },
  animationDuration: SLIDE_MS,
});

const animated = css.create({
  standing: {},
  fromRight: from('100%'),
  fromLeft: from('-100%'),
});

const styles = StyleSheet.create({
  form: { flex: 1, overflow: 'hidden' },
  page: { flex: 1 },
  title: { fontFamily: 'Recoleta-Medium', fontSize: 22 },
  buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 20, paddingVertical: 12 },
  button: { flex: 1 },
  atRest: { pointerEvents: 'box-only' },
});
