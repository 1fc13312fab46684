import { createContext, useContext, type ReactNode } from 'react';
import { Keyboard, StyleSheet } from 'react-native';

import { toSend, type Form } from '@/common/form';
import { validate, type FormErrors, type Rule } from '@/common/rules';

import { PrimaryButton } from '../buttons';
import { FormFrame, useFormFrame } from './form-frame';
import { FormPage } from './form-page';

type Props<Data extends object> = {
  form: Form<Data>;
  /** What must hold before it is sent. */
  rules?: readonly Rule<Data>[];
  onSubmit: (data: Data) => void;
  /** While it is being sent. */
  busy: boolean;
  /** True while the record that the form edits is loaded again. */
  renewing?: boolean;
  submitTitle?: string;
  /** What screen readers call the button, where that isn't its title. */
  submitLabel?: string;
  /** Hides the buttons, for a form that isn't being edited. */
  viewing?: boolean;
  /** False while something required is missing, such as a signature. */
  ready?: boolean;
  /** A less important button beside submit, such as "Clear". */
  other?: { title: string; label?: string; onPress: () => void };
  /** The text of a toast for a refused form, if there is one besides the messages at the fields. */
  refusal?: (errors: FormErrors<Data>) => string | undefined;
  /** The fields. */
  children: ReactNode;
};

/** A form of one page, in a screen or in a `Sheet` without `drag`. */
export function OnePageForm<Data extends object>(props: Props<Data>) {
  const { form, rules = [], onSubmit, busy, submitTitle = 'Submit', ready = true } = props;
  const { submitLabel, other, refusal, viewing, renewing, children } = props;
  const { refuse, waiting, page } = useFormFrame(busy, renewing);

  function pass(then: (data: Data) => void) {
    const { data, initial } = form.state;
    if (form.check(rules)) {
      Keyboard.dismiss();
      then(toSend(form.state));
    } else refuse(refusal?.(validate(data, rules, initial)));
  }

  return (
    <FormFrame
      buttons={
        !viewing && (
          <>
            {other && <PrimaryButton outlined {...other} disabled={busy} style={styles.button} />}
            <PrimaryButton
              title={submitTitle}
              label={submitLabel}
              busy={waiting}
              disabled={waiting || !ready}
              onPress={() => pass(onSubmit)}
              style={styles.button}
            />
          </>
        )
      }
    >
      <FormPage {...page}>
        <Gate value={{ pass: pass as FormGate['pass'], waiting }}>{children}</Gate>
      </FormPage>
    </FormFrame>
  );
}

type FormGate = {
  /** Calls `then` with the form's data if its rules hold, else shows what is wrong. */
  pass: (then: (data: never) => void) => void;
  waiting: boolean;
};

const Gate = createContext<FormGate>({ pass: () => {}, waiting: false });

/** For a button among the fields that sends the form too. */
export const useFormGate = () => useContext(Gate);

const styles = StyleSheet.create({ button: { flex: 1 } });
