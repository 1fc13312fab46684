import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { formatNumber } from '@/common/numbers';
import { useThemeColors } from '@/common/theme';
import { MONO, PrimaryText } from '@/ui/text';

/** Sets the number of rolling digits while the balance loads. */
const PLACEHOLDER = '12,34,567.89';
const ABSENT = '----';

const ROLL_MS = 40;
/** The delay between two digits that stop, once the balance has loaded. */
const REST_MS = 180;

const roll = (text: string) => text.replace(/\d/g, () => String(Math.floor(Math.random() * 10)));

/**
 * The digits of the animation: `settled` ones have stopped, `open` ones still roll. Once the amount
 * has loaded, they stop one by one.
 */
function useRollingDigits(text: string, loading: boolean) {
  const [shown, setShown] = useState({ settled: '', open: text });
  useEffect(() => {
    const last = roll(text);
    let resting = 0;
    const timer = setInterval(
      () => {
        if (loading) return setShown({ settled: '', open: roll(text) });
        resting += 1;
        setShown({ settled: text.slice(0, resting), open: last.slice(resting) });
        if (resting >= text.length) clearInterval(timer);
      },
      loading ? ROLL_MS : REST_MS,
    );
    return () => clearInterval(timer);
  }, [text, loading]);
  return shown;
}

type Props = { value?: number; loading: boolean };

/** An amount of rupees whose digits roll until it is known. */
export function RollingNumber({ value, loading }: Props) {
  const { titleText, primaryText, borderColor } = useThemeColors();
  const text = loading ? PLACEHOLDER : formatNumber(value) || ABSENT;
  const { settled, open } = useRollingDigits(text, loading);
  return (
    <View
      accessible
      role="img"
      aria-label={loading ? 'Balance is loading' : `Balance ₹${text}`}
      style={styles.amount}
    >
      <PrimaryText style={[styles.digits, { color: titleText }]}>₹</PrimaryText>
      <PrimaryText style={[styles.digits, { color: primaryText }]}>
        {settled}
        <PrimaryText style={[styles.digits, { color: borderColor }]}>{open}</PrimaryText>
      </PrimaryText>
    </View>
  );
}

const styles = StyleSheet.create({
  amount: { flexDirection: 'row', gap: 4 },
  digits: { fontFamily: MONO, fontSize: 28 },
});
