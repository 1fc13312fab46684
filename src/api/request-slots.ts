import { cancelled } from './api-error';

const CAPACITY = 4;
/** Background reads leave one slot free for what the user presses next. */
const BACKGROUND_CAPACITY = 3;

type Start = () => void;

let taken = 0;
const waiting: Start[] = [];
const waitingInBackground: Start[] = [];

const background = new WeakSet<AbortSignal>();

/**
 * Gives a low priority to reads that nobody waits for, such as a silent refetch of the rows on
 * screen: what the user has just pressed goes first.
 */
export function inBackground(signal: AbortSignal) {
  background.add(signal);
  return signal;
}

function startNext() {
  while (waiting.length > 0 && taken < CAPACITY) start(waiting);
  while (waitingInBackground.length > 0 && taken < BACKGROUND_CAPACITY) start(waitingInBackground);
}

function start(queue: Start[]) {
  taken += 1;
  queue.shift()!();
}

/**
 * Limits the requests in flight to four; the rest queue in order. A request that is aborted while
 * queued rejects.
 */
export const acquireSlot = (signal: AbortSignal | undefined) =>
  new Promise<void>((resolve, reject) => {
    const queue = signal && background.has(signal) ? waitingInBackground : waiting;
    queue.push(resolve);
    signal?.addEventListener('abort', () => {
      const place = queue.indexOf(resolve);
      if (place < 0) return;
      queue.splice(place, 1);
      reject(cancelled());
    });
    startNext();
  });

export function releaseSlot() {
  taken -= 1;
  startNext();
}
