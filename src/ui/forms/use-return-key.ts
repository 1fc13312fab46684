import { createContext, useContext } from 'react';
import { Keyboard, type TextInput, type TextInputProps } from 'react-native';

import { useRegisteredRef } from '../use-registered-ref';

export const PageFields = createContext<Set<TextInput> | null>(null);

const NUMBER_PADS = ['number-pad', 'numeric', 'decimal-pad', 'phone-pad'];

export const isNumberPad = (keyboardType: TextInputProps['keyboardType']) =>
  NUMBER_PADS.includes(keyboardType ?? '');

/**
 * What the keyboard's return key does. In a form it leads to the next text field, and after the
 * last one it closes the keyboard. Number pads get a "done" key that closes them: an iPhone's has
 * none, and covers the buttons (`setDefaultInputAccessoryView` in `RCTTextInputComponentView`).
 */
export function useReturnKey(input: TextInputProps) {
  const { keyboardType, multiline, blurOnSubmit, readOnly, onSubmitEditing } = input;
  const fields = useContext(PageFields);
  const field = useRegisteredRef(fields, !readOnly);
  const hasLines = multiline && !blurOnSubmit;
  const usual = isNumberPad(keyboardType) ? 'done' : fields && !hasLines ? 'next' : undefined;
  const returnKeyType = input.returnKeyType ?? usual;
  const isOwn = onSubmitEditing || input.submitBehavior;

  function goOn() {
    const next = field.current && fields && fieldAfter(field.current, fields);
    if (next) next.focus();
    else Keyboard.dismiss();
  }

  const leadsOn = fields && returnKeyType === 'next' && !hasLines && !isOwn;
  return {
    field,
    keys: leadsOn
      ? { returnKeyType, submitBehavior: 'submit' as const, onSubmitEditing: goOn }
      : { returnKeyType },
  };
}

/** Fields may come and go, so their order is read from the document. */
const isBefore = (field: TextInput, other: TextInput) =>
  (field.compareDocumentPosition(other) & 4) !== 0; // DOCUMENT_POSITION_FOLLOWING

const fieldAfter = (field: TextInput, fields: Set<TextInput>) =>
  [...fields]
    .filter((other) => isBefore(field, other))
    .reduce<TextInput | null>(
      (next, other) => (next && isBefore(next, other) ? next : other),
      null,
    );
