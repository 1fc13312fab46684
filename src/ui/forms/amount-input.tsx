import { StyleSheet, TextInput, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';

import { useThemeColors } from '@/common/theme';

import { useClaimKeyboard } from '../keyboard';
import { MONO, PrimaryText } from '../text';
import { useTypedText } from './use-typed-text';

type Props = {
  value: string;
  onChange: (value: string) => void;
  autoFocus?: boolean;
  readOnly?: boolean;
};

const DIGIT_WIDTH = 20;

/** Browsers draw their focus outline even at width 0, unless its style is set too. */
const withoutOutline = { outlineStyle: 'solid', outlineWidth: 0 } as const;

/** A field with large digits, for a form that is only about an amount. */
export function AmountInput({ value, onChange, ...input }: Props) {
  const { titleText, secondaryText } = useThemeColors();
  const claimKeyboard = useClaimKeyboard();
  const { enter, leave, ...typing } = useTypedText({
    value,
    onChangeText: onChange,
    takesNumbers: true,
  });
  const width = DIGIT_WIDTH * Math.max(5, value.length + 1);
  return (
    <View style={styles.amount}>
      <Animated.View style={[animated.sliding, { transform: [{ translateX: value ? -8 : 0 }] }]}>
        <PrimaryText allowFontScaling={false} style={[styles.digits, { color: titleText }]}>
          ₹
        </PrimaryText>
      </Animated.View>
      <TextInput
        {...input}
        aria-label="Amount"
        placeholder="0.00"
        placeholderTextColor={secondaryText}
        keyboardType="number-pad"
        returnKeyType="done"
        // With larger digits, the first ones would be pushed out of the field.
        allowFontScaling={false}
        onFocus={() => {
          claimKeyboard();
          enter();
        }}
        {...typing}
        onBlur={leave}
        style={[styles.digits, styles.input, { color: titleText, width }]}
      />
    </View>
  );
}

const animated = css.create({
  sliding: { transitionProperty: 'transform', transitionDuration: 300 },
});

const styles = StyleSheet.create({
  amount: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 4 },
  digits: { fontFamily: MONO, fontSize: 32 },
  input: { minWidth: '30%', maxWidth: '85%', paddingVertical: 8, ...withoutOutline },
});
