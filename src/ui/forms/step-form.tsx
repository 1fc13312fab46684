import { useIsFocused } from '@react-navigation/native';
import { createContext, useContext, useEffect, useRef, useState, type ComponentType } from 'react';
import { Keyboard, StyleSheet } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { toSend, type Form } from '@/common/form';
import type { Rule } from '@/common/rules';
import { useBackHandler } from '@/common/use-back-handler';
import { useSettled } from '@/common/use-settled';

import { PrimaryButton } from '../buttons';
import { PrimaryText } from '../text';
import { FormFrame, useFormFrame } from './form-frame';
import { FormPage } from './form-page';
import { StepIndicator } from './steps';

export type StepProps<Data extends object> = { form: Form<Data> };

export type Step<Data extends object> = {
  title: string;
  /**
   * Renders the step's fields. It unmounts when another step opens, and its own state is lost: keep
   * that in the form.
   */
  Fields: ComponentType<StepProps<Data>>;
  /** What must hold before a later step opens. */
  rules?: readonly Rule<Data>[];
  /**
   * Runs once the rules hold, before a later step opens. Returns false to keep this step open, for
   * example to ask a question; to go on after the answer, call `onStep`.
   */
  check?: () => boolean;
  /** What its buttons say instead of "Quit" or "Previous", and "Next" or "Submit". */
  back?: string;
  next?: string;
  /** A second button that leads forward, in place of the one that leads back: "Skip this step". */
  skip?: string;
};

type Props<Data extends object> = {
  form: Form<Data>;
  steps: readonly Step<Data>[];
  /** The open step, counted from 0. */
  step: number;
  onStep: (step: number) => void;
  onSubmit: (data: Data) => void;
  /** Called by "Quit", and by back on the first step. */
  onLeave: () => void;
  /** While the form is being sent, or loads what its steps need. */
  busy: boolean;
  /** True while the record that the form edits is loaded again: the last step waits for it. */
  renewing?: boolean;
  /** What the toast says when "Next" or "Submit" is refused, besides the messages at the fields. */
  refusal?: string;
  /** A later step's bar opens it at once: the steps between are checked when the form is sent. */
  skipsSteps?: boolean;
};

/**
 * A form in steps, in a screen or in a `Sheet` without `drag`. On the way forward the rules of each
 * step are checked: the first step that breaks one opens, with its first message in view. On the way
 * back nothing is checked.
 */
export function StepForm<Data extends object>(props: Props<Data>) {
  const { form, steps, step, onStep, onSubmit, onLeave, busy, renewing, refusal } = props;
  const { skipsSteps } = props;
  const { title, Fields, back, next, skip } = steps[step];
  // The buttons read the form from a ref, so that typing doesn't re-render them.
  const latest = useRef(form);
  useEffect(() => {
    latest.current = form;
  });
  const isLast = step === steps.length - 1;
  const forward = next ?? (isLast ? 'Submit' : 'Next');
  const { refuse, page, waiting } = useFormFrame(busy, isLast && renewing);
  const slide = useSlide(step);
  // The second tap of a double tap on "Previous" must not press "Quit".
  const settled = useSettled(step, step);

  function goBack() {
    if (step === 0) onLeave();
    else onStep(step - 1);
  }
  useBackHandler(useIsFocused(), () => {
    if (settled) goBack();
  });

  /** Opens step `to`, or sends the form if there is none. Checks the steps from `from` up to `until`. */
  function go(from: number, to: number, until = to, toast?: string) {
    for (let at = from; at < until; at += 1) {
      const { rules = [], check } = steps[at];
      if (!latest.current.check(rules)) {
        refuse(toast);
        return onStep(at);
      }
      // For earlier steps only the rules are checked again, not `check`.
      if (at >= step && check && !check()) return onStep(at);
    }
    if (to < steps.length) return onStep(to);
    Keyboard.dismiss();
    onSubmit(toSend(latest.current.state));
  }

  function jump(to: number) {
    if (to > step && waiting) return;
    go(step, to, skipsSteps ? Math.min(to, step + 1) : to);
  }

  function goOn() {
    // Enter pressed twice on "Next" must not submit the last step.
    if (settled) go(isLast ? 0 : step, step + 1, step + 1, refusal);
  }

  return (
    <FormContext value={form}>
      <FormFrame
        settled={settled}
        buttons={
          <>
            <PrimaryButton
              outlined
              title={skip ?? back ?? (step === 0 ? 'Quit' : 'Previous')}
              disabled={Boolean(skip) && waiting}
              onPress={skip ? goOn : goBack}
              style={styles.button}
            />
            <PrimaryButton
              title={forward}
              busy={waiting}
              disabled={waiting}
              onPress={goOn}
              style={forward.length > LONG_CAPTION ? styles.wide : styles.button}
            />
          </>
        }
      >
        <StepIndicator currentStep={step} totalSteps={steps.length} onPressStep={jump} />
        <Animated.View key={step} style={[styles.page, slide]}>
          <FormPage {...page}>
            <PrimaryText role="heading" aria-level={2} style={styles.title}>
              {title}
            </PrimaryText>
            <OpenStep Fields={Fields} />
          </FormPage>
        </Animated.View>
      </FormFrame>
    </FormContext>
  );
}

/** A context, so that a changed field re-renders the open step and nothing around it. */
const FormContext = createContext<unknown>(null);

function OpenStep<Data extends object>({ Fields }: Pick<Step<Data>, 'Fields'>) {
  return <Fields form={useContext(FormContext) as Form<Data>} />;
}

/** Later steps come in from the right, earlier ones from the left; the initial one doesn't move. */
function useSlide(step: number) {
  const [shown, setShown] = useState({ step, slide: animated.standing });
  if (shown.step !== step) {
    setShown({ step, slide: step > shown.step ? animated.fromRight : animated.fromLeft });
  }
  return shown.slide;
}

/** A longer caption doesn't fit into half of a phone's width. */
const LONG_CAPTION = 16;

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
  page: { flex: 1 },
  title: { fontFamily: 'Recoleta-Medium', fontSize: 22 },
  button: { flex: 1 },
  wide: { flex: 2 },
});
