import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { formatNumber } from '@/common/numbers';
import { useThemeColors } from '@/common/theme';
import { MONO, PrimaryText } from '@/ui/text';

/** What the digits roll in before the balance is known. */
const PLACEHOLDER = '12,34,567.89';
const ABSENT = '----';

const ROLL_MS = 40;
/** After the balance has come, one place after the other rests. */
const REST_MS = 180;

const rolled = (text: string, resting: number) =>
  text.slice(0, resting) +
  text.slice(resting).replace(/\d/g, () => String(Math.floor(Math.random() * 10)));

function useRollingDigits(text: string, loading: boolean) {
  const [shown, setShown] = useState(text);
  useEffect(() => {
    const start = Date.now();
    const timer = setInterval(() => {
      const resting = loading ? 0 : Math.floor((Date.now() - start) / REST_MS);
      setShown(rolled(text, resting));
      if (resting >= text.length) clearInterval(timer);
    }, ROLL_MS);
    return () => clearInterval(timer);
  }, [text, loading]);
  return shown;
}

type Props = { value?: number; loading: boolean };

/** An amount of rupees whose digits roll until it is known. */
export function RollingNumber({ value, loading }: Props) {
  const { titleText, primaryText } = useThemeColors();
  const text = loading ? PLACEHOLDER : formatNumber(value) || ABSENT;
  const shown = useRollingDigits(text, loading);
  return (
    <View
      role="img"
      aria-label={loading ? 'Balance is loading' : `Balance ₹${text}`}
      style={styles.amount}
    >
      <PrimaryText style={[styles.digits, { color: titleText }]}>₹</PrimaryText>
      <PrimaryText style={[styles.digits, { color: primaryText }]}>{shown}</PrimaryText>
    </View>
  );
}

const styles = StyleSheet.create({
  amount: { flexDirection: 'row', gap: 4 },
  digits: { fontFamily: MONO, fontSize: 28 },
});
