import { digits } from '@/common/input';

import { TextInput } from './text-input';

/** How many digits the codes have where their length is known. */
export const CODE_LENGTH = 6;

type Props = {
  label?: string;
  placeholder: string;
  value: string;
  onChange: (code: string) => void;
  /** How many digits the code has. Without it any text can be typed, and the service checks it. */
  length?: number;
};

/** Takes a one-time code; phones offer the one that has just arrived. */
export function CodeField({ length, onChange, ...field }: Props) {
  return (
    <TextInput
      {...field}
      keyboardType="number-pad"
      autoComplete="one-time-code"
      textContentType="oneTimeCode"
      clean={length ? (text) => digits(text, length) : undefined}
      onChangeText={onChange}
    />
  );
}
