import { useEffect, useState } from 'react';

import type { FailureMeta } from '@/api/failures';
import { useAction } from '@/api/use-action';

const WAIT_MS = 180_000;

/**
 * The seconds until a code may be sent again, counted from the mount of the screen. It stores the
 * end instead of counting ticks, because timers stop in the background.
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

type Options<Sent> = {
  onSuccess: (sent: Sent) => void;
  meta?: FailureMeta;
  /** Keeps the user waiting after a failure too. */
  strict?: boolean;
};

/** Sends another code. The wait for the next one begins with the press. */
export function useResend<Sent>(send: () => Promise<Sent>, options: Options<Sent>) {
  const { seconds, start, stop } = useResendCountdown();
  const { run, busy } = useAction(
    () => {
      start();
      return send();
    },
    { ...options, onFailure: options.strict ? undefined : stop },
  );
  return { busy, link: { seconds, onPress: () => void run() } };
}
