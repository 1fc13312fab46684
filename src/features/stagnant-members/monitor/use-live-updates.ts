import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';

import { getAccessToken } from '@/api/token';
import { config } from '@/api/urls';
import { useNewest } from '@/common/use-newest';
import { sealSalted } from '@/platform/cipher';

import type { Serial } from '../records';

type Listener = {
  /** These members leave the district's stagnant list. */
  onLeft: (serials: Serial[]) => void;
  /** The connection stands. Nobody tells who left before. */
  onOpen: () => void;
};

const FIRST_WAIT = 1000;
const LONGEST_WAIT = 60_000;
/** A gateway may accept a connection and close it at once, time and again. */
const LASTING_MS = 10_000;

const addressOf = (district: string) =>
  `${config.socketUrl}?district=${encodeURIComponent(sealSalted(district, config.wlsecretKey))}`;

/** One serial number, or a list of them; anything else tells nothing. */
function serialsIn(message: unknown): Serial[] {
  if (typeof message !== 'string') return [];
  try {
    return [JSON.parse(message)].flat();
  } catch {
    return [];
  }
}

/**
 * Hears which members leave a district's stagnant list. A lost connection opens again at once; after
 * one that never stood, or not for long, each further try waits longer. Ends with the function that
 * comes back.
 */
export function watchDistrict(district: string, { onLeft, onOpen }: Listener) {
  let socket: WebSocket | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let ended = false;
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
      onOpen();
    };
    socket.onmessage = ({ data }) => {
      if (!ended) onLeft(serialsIn(data));
    };
    socket.onclose = () => {
      if (ended) return;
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

/** The same for as long as the screen is in front. */
export function useLiveUpdates(district: string | undefined, listener: Listener) {
  const inFront = useIsFocused();
  const onLeft = useNewest(listener.onLeft);
  const onOpen = useNewest(listener.onOpen);
  useEffect(() => {
    if (inFront && district) return watchDistrict(district, { onLeft, onOpen });
  }, [inFront, district, onLeft, onOpen]);
}
