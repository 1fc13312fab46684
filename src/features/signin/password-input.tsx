import { useState, type ComponentProps } from 'react';

import { TextInput } from '@/ui/forms/text-input';

type Props = ComponentProps<typeof TextInput> & {
  /**
   * The icon while the password is hidden. Some screens show the current state, others what a press
   * does.
   */
  hiddenIcon: 'eye' | 'eye-off';
};

/** Takes a password, hidden until the user asks to see it. */
export function PasswordInput({ hiddenIcon, ...input }: Props) {
  const [hidden, setHidden] = useState(true);
  const shownIcon = hiddenIcon === 'eye' ? 'eye-off' : 'eye';
  return (
    <TextInput
      {...input}
      autoCapitalize="none"
      autoCorrect={false}
      secureTextEntry={hidden}
      icon={{
        name: hidden ? hiddenIcon : shownIcon,
        type: 'Feather',
        label: hidden ? 'Show password' : 'Hide password',
        onPress: () => setHidden(!hidden),
      }}
    />
  );
}
