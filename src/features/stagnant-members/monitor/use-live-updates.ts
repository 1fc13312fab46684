import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';

import { getAccessToken } from '@/api/token';
import { config } from '@/api/urls';
import { useLatestCallback } from '@/common/use-latest-callback';
import { sealSalted } from '@/platform/cipher';

import type { Serial } from '../records';

type Listener = {
  /** These members leave the district's stagnant list. */
  onLeft: (serials: Serial[]) => void;
  /** Connected, or reconnected after the connection `wasLost`. Updates from before were missed. */
  onOpen: (wasLost: boolean) => void;
};

const FIRST_WAIT = 1000;
const LONGEST_WAIT = 60_000;
/**
 * Only a connection that has lasted this long resets the backoff: a gateway may accept each one and
 * close it at once.
 */
const LASTING_MS = 10_000;

const addressOf = (district: string) =>
  `${config.socketUrl}?district=${encodeURIComponent(sealSalted(district, config.wlsecretKey))}`;

/** A message holds one serial number or a list of them. Anything else is ignored. */
function serialsIn(message: unknown): Serial[] {
  if (typeof message !== 'string') return [];
  try {
    return [JSON.parse(message)].flat();
  } catch {
    return [];
  }
}

/**
 * Subscribes to a websocket that tells which members leave a district's stagnant list. It
 * reconnects at once after a lost connection, and with exponential backoff after a failed or short
 * one. Returns the function that unsubscribes.
 */
export function watchDistrict(district: string, { onLeft, onOpen }: Listener) {
  let socket: WebSocket | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let ended = false;
  let wasLost = false;
  let wait = FIRST_WAIT;

  function tryLater() {
    timer = setTimeout(open, wait);
    wait = Math.min(2 * wait, LONGEST_WAIT);
  }

  async function open() {
    const token = await getAccessToken();
    if (ended) return;
    let openedAt = Infinity;
    try {
      const address = addressOf(district);
      socket = token ? new WebSocket(address, token) : new WebSocket(address);
    } catch {
      return tryLater();
    }
    socket.onopen = () => {
      openedAt = Date.now();
      onOpen(wasLost);
    };
    socket.onmessage = ({ data }) => {
      if (!ended) onLeft(serialsIn(data));
    };
    socket.onclose = () => {
      if (ended) return;
      wasLost = true;
      if (Date.now() - openedAt < LASTING_MS) return tryLater();
      wait = FIRST_WAIT;
      open();
    };
  }

  open();
  return () => {
    ended = true;
    clearTimeout(timer);
    socket?.close();
  };
}

/** Subscribes only while the screen has the focus. */
export function useLiveUpdates(district: string | undefined, listener: Listener) {
  const inFront = useIsFocused();
  const onLeft = useLatestCallback(listener.onLeft);
  const onOpen = useLatestCallback(listener.onOpen);
  useEffect(() => {
    if (inFront && district) return watchDistrict(district, { onLeft, onOpen });
  }, [inFront, district, onLeft, onOpen]);
}
