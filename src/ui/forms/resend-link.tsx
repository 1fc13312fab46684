import { useEffect, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { useThemeColors } from '@/common/theme';

import { PrimaryText } from '../text';

const WAIT_MS = 180_000;

/**
 * The seconds until a code may be sent again, counted from the moment the screen opens. It holds
 * the end and not the ticks, so time in the background counts too.
 */
export function useResendCountdown() {
  const [now, setNow] = useState(Date.now);
  const [end, setEnd] = useState(now + WAIT_MS);
  const seconds = Math.max(0, Math.ceil((end - now) / 1000));
  const running = seconds > 0;

  useEffect(() => {
    if (!running) return;
    const tick = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(tick);
  }, [running, end]);

  function start() {
    const time = Date.now();
    setNow(time);
    setEnd(time + WAIT_MS);
  }
  return { seconds, start, stop: () => setEnd(0) };
}

type Props = {
  /** Seconds until it can be pressed. */
  seconds: number;
  onPress: () => void;
  /** Greyed, though it can be pressed: no further code is to be expected. */
  faint?: boolean;
};

/** Asks for another one-time code. */
export function ResendLink({ seconds, onPress, faint = false }: Props) {
  const { buttonBackground, secondaryText } = useThemeColors();
  const waiting = seconds > 0;
  return (
    <Pressable
      role="button"
      disabled={waiting}
      onPress={onPress}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
    >
      <PrimaryText style={{ color: waiting || faint ? secondaryText : buttonBackground }}>
        {waiting ? `Resend after ${seconds}s` : 'Resend code'}
      </PrimaryText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { minHeight: 44, alignSelf: 'center', justifyContent: 'center', paddingHorizontal: 12 },
  pressed: { opacity: 0.6 },
});
