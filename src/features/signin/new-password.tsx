import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { usePasswordRules } from './password-rules';
import { PasswordInput } from './password-input';
import { PasswordSuggestions } from './password-suggestions';

type Owner = { firstName?: string; lastName?: string; email?: string };

/** A new password, typed twice. It is trimmed, as sign-in trims it too. */
export function useNewPassword({ firstName, lastName, email }: Owner) {
  const [typed, setTyped] = useState({ password: '', repetition: '' });
  const password = typed.password.trim();
  const repetition = typed.repetition.trim();
  const rules = usePasswordRules({ password, firstName, lastName, gmail: email });
  // The rule about the e-mail address is only shown. It doesn't make the password invalid.
  const valid = Object.values({ ...rules, noGmail: true, allPassed: true }).every(Boolean);

  // An emptied password keeps its last state: if it was invalid, the repetition stays locked.
  const [faulty, setFaulty] = useState(false);
  if (password && faulty === valid) setFaulty(!valid);

  return {
    password,
    repetition,
    accepted: valid && password === repetition,
    fields: {
      typed,
      setTyped,
      rules: faulty && password && !rules.allPassed ? rules : null,
      faulty,
    },
  };
}

type Texts = { label: string; placeholder: string };

type Props = ReturnType<typeof useNewPassword>['fields'] & {
  first: Texts;
  second: Texts;
  onFocusSecond?: () => void;
};

/** The two fields, with the rules between them while the password breaks one. */
export function NewPasswordFields(props: Props) {
  const { typed, setTyped, rules, faulty, first, second, onFocusSecond } = props;
  return (
    <View style={styles.fields}>
      <PasswordInput
        {...first}
        hiddenIcon="eye"
        contextMenuHidden
        autoComplete="new-password"
        maxLength={15}
        value={typed.password}
        onChangeText={(password) => setTyped((last) => ({ ...last, password }))}
      />
      {rules && <PasswordSuggestions rules={rules} />}
      <PasswordInput
        {...second}
        hiddenIcon="eye"
        contextMenuHidden
        autoComplete="off"
        readOnly={faulty}
        onFocus={onFocusSecond}
        value={typed.repetition}
        onChangeText={(repetition) => setTyped((last) => ({ ...last, repetition }))}
      />
    </View>
  );
}

const styles = StyleSheet.create({ fields: { gap: 20 } });
